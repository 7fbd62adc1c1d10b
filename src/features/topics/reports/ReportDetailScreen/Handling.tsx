/*
 * Shows what can be done with a report, in one of two forms: a notice about the linked topic if
 * there is one, otherwise the buttons for the next status and for creating or linking a topic.
 * `Handling` calls `useHandling` once and passes the result to whichever form is shown, so both
 * the buttons and the topic picker work on the same busy state. The picker stands beside the two
 * forms, since administrators can open it from either, to link a first topic or to change it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { ADMINISTRATION, MANAGERS } from '@/api/enums';
import { idOf, recordOf } from '@/api/refs';
import type { Report } from '@/api/report';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Notice } from '@/kit/Notice';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { useAuth } from '@/session/session';
import { TopicPickerModal } from '../../topics/TopicPickerModal';
import { STEPS, useHandling, type SettleReport } from './useHandling';

interface Props {
  report: Report;
  /**
   * Passed on to `useHandling`, which runs both the status change and the topic change through it.
   */
  settle: SettleReport;
}

/** The actions on a report: the staff lead it from status to status, or it is linked to a topic and follows that. */
export function Handling({ report, settle }: Props) {
  const { hasRole } = useAuth();
  const isAdministrator = hasRole(ADMINISTRATION);
  const [isPicking, setPicking] = useState(false);
  const handling = useHandling(report, settle);
  const shared = { report, handling, isAdministrator, onPickTopic: () => setPicking(true) };
  // Security staff can take the status steps but get none of the topic buttons; those depend on
  // `isAdministrator` alone. The notice about a linked topic doesn't depend on `isStaff`.
  const isStaff = isAdministrator || hasRole(['SECURITY']);
  return (
    <>
      {idOf(report.linkedTopicId) ? <LinkedTopic {...shared} /> : isStaff && <NextSteps {...shared} />}
      {isAdministrator && (
        <TopicPickerModal
          visible={isPicking}
          onClose={() => setPicking(false)}
          onSelect={(topic) => {
            // The picker is told to close before `run` starts, because choosing a topic leads to a
            // confirmation question of its own.
            setPicking(false);
            void handling.setTopic.run(topic);
          }}
          excludeTopicId={recordOf(report.linkedTopicId)?._id}
        />
      )}
    </>
  );
}

interface SharedProps {
  report: Report;
  handling: ReturnType<typeof useHandling>;
  isAdministrator: boolean;
  onPickTopic: () => void;
}

/**
 * The notice appears even without a readable topic, then with its title alone. Opening the topic
 * needs both the record and a manager's role; changing or unlinking it needs an administrator.
 */
function LinkedTopic({ report, handling: { labelOf, setTopic }, isAdministrator, onPickTopic }: SharedProps) {
  const { t } = useTranslation('reports');
  const navigation = useNavigation();
  const { hasRole } = useAuth();
  /** Missing for people who may not read the topic: the server sends them only its id. */
  const topic = recordOf(report.linkedTopicId);
  // Shared by both buttons, so that a change of topic in progress disables the two together.
  const small = { variant: 'outline', size: 'small', disabled: setTopic.busy } as const;
  return (
    <View style={styles.column}>
      <Notice
        icon="messages-square"
        title={t('detail.linkedTopicTitle')}
        text={topic && t('detail.linkedTopicLine', { title: topic.title, status: labelOf(topic.status) })}
      >
        {topic && hasRole(MANAGERS) && (
          <Button
            title={t('detail.viewTopic')}
            variant="text"
            size="small"
            onPress={() => navigation.navigate('TopicDetail', { topicId: topic._id })}
            style={styles.link}
          />
        )}
      </Notice>
      {isAdministrator && (
        <ButtonRow
          buttons={[
            { ...small, title: t('detail.changeTopic'), onPress: onPickTopic },
            { ...small, title: t('detail.unlinkTopic'), onPress: () => void setTopic.run(null) },
          ]}
        />
      )}
    </View>
  );
}

function NextSteps({ report, handling: { step, setTopic }, isAdministrator, onPickTopic }: SharedProps) {
  const { t } = useTranslation('reports');
  const navigation = useNavigation();
  // Either action blocks the step and the linking button, so a status change and a topic change
  // aren't started from here at the same time.
  const busy = step.busy || setTopic.busy;
  // Undefined for CERRADO, which has no entry in STEPS; the step button is then left out.
  const next = STEPS[report.status];
  const press = useDoubleTapGuard(report.status); // the next step's button appears in the place of the last
  // Doesn't link anything itself. It opens the form for a board topic with the report's id as its
  // source, the category's label as title and the description as text.
  const createTopic = () =>
    navigation.navigate('CreateTopic', {
      audience: 'BOARD',
      sourceReportId: report._id,
      presetTitle: t(`category.${report.category}`, { defaultValue: report.category }),
      presetDescription: report.description,
    });
  // A closed report leaves security staff with no button, so nothing is rendered, not even an
  // empty column. An administrator still gets the two topic buttons.
  if (!next && !isAdministrator) return null;
  return (
    <View style={styles.column}>
      {next && (
        <Button
          title={t(`detail.actions.${next.label}`)}
          variant={next.to === 'CERRADO' ? 'secondary' : 'primary'}
          fullWidth
          loading={busy}
          onPress={press(() => void step.run(next))}
        />
      )}
      {isAdministrator && (
        <>
          <Button
            title={t('detail.createAdminTopic')}
            icon="messages-square"
            variant="outline"
            fullWidth
            onPress={createTopic}
          />
          <Button title={t('detail.linkExistingTopic')} variant="text" disabled={busy} onPress={onPickTopic} />
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: SPACING.sm },
  link: { alignSelf: 'flex-start', paddingHorizontal: 0 },
});
