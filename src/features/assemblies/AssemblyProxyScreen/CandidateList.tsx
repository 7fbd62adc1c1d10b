import { memo, useMemo } from 'react';
import { Pressable, ScrollView, StyleSheet, Text } from 'react-native';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useRowsByScrolling } from '@/kit/lists/useRowsByScrolling';
import { delegateLabel, findCandidates, unitsOf, type Candidate } from './delegation';

/** From more neighbours than this on, the list says that they can be searched. */
const FEW = 8;
/** Rendered at first, and as many more each time the list is scrolled near its end. */
const ROWS = 12;
/** The most that the list takes of the form: room for some four neighbours. */
export const LIST_HEIGHT = 260;

interface Props {
  candidates: readonly Candidate[];
  query: string;
  disabled?: boolean;
  onChoose: (id: string) => void;
}

/** The neighbours that a search finds, in a list that scrolls within the form. Each search needs a `key` of its own. */
export const CandidateList = memo(function CandidateList({ candidates, query, disabled, onChoose }: Props) {
  const { t } = useTranslation('assemblies');
  const found = useMemo(() => findCandidates(candidates, query), [candidates, query]);
  const { most, scrolling } = useRowsByScrolling(found.length, ROWS);
  return (
    <ScrollView {...scrolling} nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
      {!found.length && (
        <Text accessibilityLiveRegion="polite" style={styles.note}>
          {t('proxy.noOwners')}
        </Text>
      )}
      {!query.trim() && candidates.length > FEW && (
        <Text style={styles.note}>{t('proxy.searchHint', { count: candidates.length })}</Text>
      )}
      {found.slice(0, most).map((candidate) => (
        <CandidateRow key={candidate._id} candidate={candidate} disabled={disabled} onChoose={onChoose} />
      ))}
    </ScrollView>
  );
});

type RowProps = Pick<Props, 'disabled' | 'onChoose'> & { candidate: Candidate };

const CandidateRow = memo(function CandidateRow({ candidate, disabled, onChoose }: RowProps) {
  const { t } = useTranslation('assemblies');
  const isFull = !!candidate.atLimit && t('proxy.delegateAtLimit');
  const about = [unitsOf(candidate), isFull].filter(Boolean).join(' · ');
  return (
    <Pressable
      role="button"
      aria-label={[delegateLabel(candidate), isFull].filter(Boolean).join('. ')}
      aria-disabled={!!isFull || disabled}
      disabled={!!isFull || disabled}
      onPress={() => onChoose(candidate._id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, !!isFull && styles.dimmed]}
    >
      <Text style={styles.name}>{fullNameOf(candidate)}</Text>
      {!!about && <Text style={styles.about}>{about}</Text>}
    </Pressable>
  );
});

const styles = StyleSheet.create({
  list: {
    maxHeight: LIST_HEIGHT,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  note: { ...TEXTS.small, padding: SPACING.lg },
  row: { minHeight: 52, justifyContent: 'center', paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
  pressed: { backgroundColor: COLORS.surfaceLight },
  dimmed: { opacity: 0.5 },
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  about: TEXTS.small,
});
