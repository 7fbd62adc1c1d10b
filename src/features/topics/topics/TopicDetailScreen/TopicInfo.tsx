/*
 * Shows what a topic is about above its thread and, to its managers, the controls that change it.
 * `TopicInfo` calls `useTopicActions` once and hands out the parts: the category chips, the
 * composer for updates and the status buttons. Two rights apply: `canManage` opens the controls,
 * `isAdministration` the linked reports and the source mail. What may follow a status is set in
 * the STEPS table, from which the buttons are made.
 */
import { StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { TOPIC_CATEGORIES, topicCategoryOf } from '@/api/enums';
import type { TopicStatus } from '@/api/topics';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDate, formatMoment } from '@/i18n/format';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { BadgeLine } from '@/kit/BadgeLine';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Attachments } from '@/kit/files/Attachments';
import { openOutside } from '@/kit/files/useFileViewer';
import { Heading } from '@/kit/Heading';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { shareText, smartLink } from '@/kit/values/share';
import { getStatusBadge, getStatusLabel } from '@/kit/values/status';
import { Readers } from '../Readers';
import { useTopicRights } from '../rights';
import type { OpenTopic } from './openTopic';
import { UpdateComposer } from './UpdateComposer';
import type { TopicPage } from './useTopic';
import { useTopicActions } from './useTopicActions';

interface Props {
  shown: OpenTopic;
  /**
   * Passed on to `useTopicActions`, whose actions work on this page.
   */
  page: TopicPage;
  /**
   * Given to the composer unless the topic is closed, so no vote can be started from here on a
   * closed topic.
   */
  onCreateVote: () => void;
}

/** Above the thread: the topic's text, files and updates, and the actions of its managers. */
export function TopicInfo({ shown, page, onCreateVote }: Props) {
  const { t } = useTranslation('topics');
  const { canManage } = useTopicRights();
  const { topic } = shown;
  // Only `updates` needs a default, as its length is read below.
  const { _id, title, description, status, createdAt, media, updates = [] } = topic;
  const actions = useTopicActions(topic, page);
  // The category to display. The chips show this one, while `categorize` also receives the stored
  // `topic.category`, which may differ from it.
  const category = topicCategoryOf(topic);
  // The shared text is the title, or a general word without one, with the link on a second line.
  // The link is passed a second time by itself.
  const share = () => {
    const link = smartLink(`ir/tema?id=${_id}`);
    void shareText(`${title || t('detail.description')}\n${link}`, link);
  };
  // Description, opening date and updates appear only when there is something in them. The
  // category is shown twice to managers: as a badge, which is left out for 'GENERAL', and as
  // chips, where 'GENERAL' can be chosen too.
  return (
    <Card gap={SPACING.lg} style={styles.card}>
      <View style={styles.head}>
        <BadgeLine
          end={
            <View style={styles.share}>
              <Button title={t('detail.shareTopic')} icon="share-2" variant="text" size="small" onPress={share} />
            </View>
          }
        >
          <Badge {...getStatusBadge('topic', status)} size="small" />
          {category !== 'GENERAL' && <Badge text={t(`category.${category}`)} size="small" />}
        </BadgeLine>
        <Heading style={styles.title}>{title}</Heading>
        <Readers topic={topic} />
        {!!createdAt && <Text style={styles.detail}>{t('detail.openedOn', { date: formatDate(createdAt) })}</Text>}
      </View>
      {!!description && (
        <Text selectable style={styles.text}>
          {description}
        </Text>
      )}
      {canManage && (
        <ChoiceChips
          label={t('category.label')}
          options={TOPIC_CATEGORIES.map((value) => ({ value, label: t(`category.${value}`) }))}
          value={category}
          onChange={(chosen) => void actions.categorize.run(chosen, topic.category)}
        />
      )}
      <Sources shown={shown} />
      <Attachments files={media} />
      {updates.length > 0 && (
        <View style={styles.updates}>
          <Heading>{t('detail.updates')}</Heading>
          {updates.map((update) => (
            <View key={update._id} style={styles.update}>
              <Text style={styles.detail}>{formatMoment(update.createdAt)}</Text>
              <Text selectable style={styles.text}>
                {update.text}
              </Text>
            </View>
          ))}
        </View>
      )}
      {canManage && (
        <>
          <UpdateComposer
            note={actions.note}
            about={actions.about}
            onCreateVote={status === 'CERRADO' ? undefined : onCreateVote}
          />
          <StatusActions status={status} {...actions.move} />
        </>
      )}
    </Card>
  );
}

/** The reports and the mail to the building that the topic is based on. Only the administration sees them. */
function Sources({ shown: { topic, linkedReports } }: { shown: OpenTopic }) {
  const { t } = useTranslation('topics');
  const { navigate } = useNavigation();
  const { isAdministration } = useTopicRights();
  // A topic that didn't come from a mail has no `sourceMail`; the link is then undefined and its
  // row is left out.
  const { gmailLink, subject = '' } = topic.sourceMail ?? {};
  // One kind of source is enough to show the block. The check comes after the hooks, which React
  // needs called in the same order at each render.
  if (!isAdministration || (!linkedReports.length && !gmailLink)) return null;
  // The filter drops missing parts before joining, so no separator is left over: an urgent report
  // of unit 5B reads as 5B, its status and the urgent word, one that isn't urgent as 5B and its
  // status.
  return (
    <View style={styles.sources}>
      {linkedReports.length > 0 && (
        <RowGroup title={t('detail.linkedReports', { count: linkedReports.length })}>
          {linkedReports.map(({ _id, unitLabel, status, isUrgent }) => (
            <ListRow
              key={_id}
              icon="file-text"
              title={[unitLabel, getStatusLabel('report', status), isUrgent && t('detail.urgent')]
                .filter(Boolean)
                .join(' · ')}
              onPress={() => navigate('ReportDetail', { reportId: _id })}
            />
          ))}
        </RowGroup>
      )}
      {!!gmailLink && (
        <RowGroup>
          <ListRow
            icon="mail"
            title={t('detail.sourceMail', { subject })}
            onPress={() => void openOutside(gmailLink, t('detail.actionError'))}
          />
        </RowGroup>
      )}
    </View>
  );
}

/** The statuses that follow each status, with the titles of their buttons. */
const STEPS: Record<TopicStatus, [target: TopicStatus, title: TextKey<'topics'>][]> = {
  ABIERTO: [
    ['EN_PROCESO', 'detail.toEnProceso'],
    ['CERRADO', 'detail.toCerrado'],
  ],
  EN_PROCESO: [['CERRADO', 'detail.toCerrado']],
  CERRADO: [['ABIERTO', 'detail.toReabrir']],
};

/**
 * Derived from the hook, so a change to what `move` offers shows up here as a type error.
 */
type Move = ReturnType<typeof useTopicActions>['move'];

/**
 * Draws a button for each status that may follow the current one: two for ABIERTO, one for
 * EN_PROCESO and one for CERRADO.
 */
function StatusActions({ status, busy, isBusy, run }: Pick<Move, 'busy' | 'isBusy' | 'run'> & { status: TopicStatus }) {
  const { t } = useTranslation('topics');
  // The buttons change with the status: once ABIERTO has become EN_PROCESO, the first button no
  // longer starts the work but closes the topic, so a second tap in the same place would mean
  // something else. One guard, given the status, wraps the handlers of all of them.
  const press = useDoubleTapGuard(status);
  // During a change all buttons are disabled, but only the one with the chosen target shows that
  // it is loading. A status that the table doesn't know gets the steps of EN_PROCESO, so it can at
  // least be closed.
  return (
    <View role="group" aria-label={t('detail.statusActions')}>
      <ButtonRow
        buttons={(STEPS[status] ?? STEPS.EN_PROCESO).map(([target, title]) => ({
          title: t(title),
          variant: 'outline',
          size: 'small',
          disabled: busy,
          loading: isBusy(target),
          onPress: press(() => void run(target)),
        }))}
      />
    </View>
  );
}

/**
 * `text` is for what people wrote and `detail` for dates. The accent line on the left sets each
 * update apart from the topic's own description.
 */
const styles = StyleSheet.create({
  card: { marginBottom: SPACING.md },
  head: { gap: SPACING.xs },
  // Makes the button level with the badges. Its own negative margins would narrow it, and break its title.
  share: { marginHorizontal: -SPACING.md, marginVertical: -11 },
  title: { ...TYPOGRAPHY.h3 },
  text: TEXTS.plain,
  detail: TEXTS.tiny,
  sources: { gap: SPACING.md },
  updates: { gap: SPACING.md },
  update: { gap: 2, paddingLeft: SPACING.md, borderLeftWidth: 2, borderLeftColor: COLORS.accent },
});
