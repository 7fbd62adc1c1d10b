/*
 * A dialog that loads the topics, narrows them by title and by whether they are closed, and hands
 * the pressed one to its caller. Data runs one way: loaded list, then search, then status filter,
 * then rows. The outer component holds only the switch for closed topics, while query and list
 * live in the inner one. Nothing here hides the dialog after a choice.
 */
import { useState } from 'react';
import { ActivityIndicator, FlatList, Pressable, StyleSheet, Text, View } from 'react-native';
import { topicsAPI, type Topic, type TopicStatus } from '@/api/topics';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { SearchField } from '@/kit/fields/SearchField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { IconLine } from '@/kit/IconLine';
import { CLOSED_BY_SCROLLING } from '@/kit/layout/keyboard';
import { lineLimit } from '@/kit/layout/letters';
import { CardDialog } from '@/kit/layout/Sheet';
import { useSearch } from '@/kit/lists/search';
import { EmptyState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';

interface Props {
  /**
   * Controlled by the caller: the dialog keeps no open state of its own and only reports through
   * onClose.
   */
  visible: boolean;
  onClose: () => void;
  /** Given the whole record. The picker stays open until its caller hides it. */
  onSelect: (topic: Topic) => void;
  /** The topic that the report is linked to now. It is listed, but can't be chosen. */
  excludeTopicId?: string;
}

/** Lets the administration choose the topic that is to handle a report. */
export function TopicPickerModal({ visible, onClose, onSelect, excludeTopicId }: Props) {
  const { t } = useTranslation('topics');
  // Kept out here and not in Topics, which is mounted anew at each opening. So the switch keeps
  // its position between openings for as long as this component stays mounted.
  const [showsClosed, setShowsClosed] = useState(false);
  return (
    <CardDialog tall scroll={false} visible={visible} onClose={onClose} title={t('picker.title')}>
      <Topics
        onSelect={onSelect}
        excludeTopicId={excludeTopicId}
        showsClosed={showsClosed}
        onShowClosed={setShowsClosed}
      />
    </CardDialog>
  );
}

/**
 * The switch's state is passed down with its setter, since Topics would lose it when it is
 * unmounted.
 */
interface TopicsProps extends Pick<Props, 'onSelect' | 'excludeTopicId'> {
  showsClosed: boolean;
  onShowClosed: (shows: boolean) => void;
}

/** Mounted each time the picker opens, so that search and topics start afresh. */
function Topics({ onSelect, excludeTopicId, showsClosed, onShowClosed }: TopicsProps) {
  const { t } = useTranslation('topics');
  const [query, setQuery] = useState('');
  // The empty initial list lets the search and filter below run before the first answer has
  // arrived.
  const load = useAsyncData(async () => (await topicsAPI.getAll()).topics, [], { initial: [] });
  // Only the title is searched. A word that stands just in a topic's description finds nothing
  // here, unlike in filterTopics.
  const found = useSearch(load.data, ({ title }) => [title], query);
  // With the switch off, a search that matches one open and one closed topic shows one row. With
  // it on, it shows both, in the order that the search returned them.
  const shown = found.filter(({ status }) => showsClosed || status !== 'CERRADO');
  // The spinner takes the place of the list alone, so search and switch stay usable while loading.
  // An empty result and a failed load share one empty state, and only an error gives its action a
  // label. Taps are handled while the keyboard is up, so a row can be chosen without closing it
  // first.
  return (
    <>
      <SearchField value={query} onChange={setQuery} placeholder={t('picker.searchPlaceholder')} />
      <SwitchRow label={t('picker.showClosed')} value={showsClosed} onChange={onShowClosed} />
      {load.loading ? (
        <ActivityIndicator color={COLORS.accent} style={styles.loading} />
      ) : (
        <FlatList
          data={shown}
          keyExtractor={({ _id }) => _id}
          renderItem={({ item }) => (
            <TopicRow topic={item} isCurrent={item._id === excludeTopicId} onPress={() => onSelect(item)} />
          )}
          keyboardShouldPersistTaps="handled"
          keyboardDismissMode={CLOSED_BY_SCROLLING}
          style={styles.list}
          contentContainerStyle={styles.rows}
          ListEmptyComponent={
            <EmptyState
              icon="messages-square"
              title={t('picker.empty')}
              actionLabel={load.error ? t('common:states.retry') : undefined}
              onAction={load.reload}
            />
          }
        />
      )}
    </>
  );
}

/**
 * Typed as a full Record, so a new TopicStatus doesn't compile until it has a colour here.
 */
const STATUS_COLORS: Record<TopicStatus, string> = { ABIERTO: '#3B82F6', EN_PROCESO: '#F59E0B', CERRADO: '#6B7280' };

/**
 * The current topic's row is disabled as well as faint, so it can't call onPress, and it carries a
 * text that says why.
 */
function TopicRow({ topic, isCurrent, onPress }: { topic: Topic; isCurrent: boolean; onPress: () => void }) {
  const { t } = useTranslation('topics');
  // A missing count becomes 0. The `count > 0` test below gives a boolean, because a bare 0 before
  // && would be rendered as a child outside a Text, which React Native doesn't allow.
  const { title, status, audience, linkedReportsCount: count = 0 } = topic;
  // A status that the server knows and this table doesn't gives undefined at run time, whatever
  // the type says. The badge then takes the neutral theme colours and shows the raw status as its
  // label.
  const color = STATUS_COLORS[status];
  return (
    <Pressable
      role="button"
      aria-disabled={isCurrent}
      disabled={isCurrent}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, isCurrent && styles.faint]}
    >
      <Text numberOfLines={lineLimit(2)} style={styles.title}>
        {title}
      </Text>
      <View style={styles.details}>
        <Text style={[styles.status, { borderColor: color ?? COLORS.border, color: color ?? COLORS.textSecondary }]}>
          {t(`status.${status}`, { defaultValue: status })}
        </Text>
        {!!audience && (
          <Text style={styles.detail}>
            {t(audience === 'PUBLIC' ? 'picker.audiencePublic' : 'picker.audienceBoard')}
          </Text>
        )}
        {count > 0 && <IconLine icon="file-text">{t('picker.linkedCount', { count })}</IconLine>}
        {isCurrent && <Text style={[styles.detail, styles.current]}>{t('picker.current')}</Text>}
      </View>
    </Pressable>
  );
}

/**
 * The list takes only the height of its rows (flexGrow 0) but may shrink and scroll when they
 * don't fit (flexShrink 1).
 */
const styles = StyleSheet.create({
  loading: { marginVertical: SPACING.xl },
  list: { flexGrow: 0, flexShrink: 1 },
  rows: { gap: SPACING.sm, paddingBottom: SPACING.lg },
  row: {
    gap: SPACING.xs,
    minHeight: 52,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  faint: { opacity: 0.5 },
  title: TEXTS.strong,
  details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.md, rowGap: SPACING.xs },
  status: {
    ...TYPOGRAPHY.caption,
    letterSpacing: 0,
    paddingVertical: 2,
    paddingHorizontal: SPACING.sm,
    borderWidth: 1,
    borderRadius: RADIUS.full,
  },
  detail: TEXTS.small,
  current: { color: COLORS.accent },
});
