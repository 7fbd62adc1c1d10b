import { useMemo, useState } from 'react';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '../../../api/refs';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { FieldFrame, type FieldProps } from '../../../kit/FieldFrame';
import { Icon } from '../../../kit/Icon';
import { IconButton } from '../../../kit/IconButton';
import { Input } from '../../../kit/Input';
import { lineLimit } from '../../../kit/letters';
import { delegateLabel, findCandidates, unitsOf, type Candidate } from './delegation';

interface Props extends FieldProps<string | null> {
  candidates: readonly Candidate[];
}

/** More than these are looked for by name. */
const FEW = 8;
/** Drawn at once, and again each time the list is scrolled to its end. */
const ROWS = 30;

/** The neighbour who is to vote. */
export function DelegateField({ candidates, value, onChange, error, disabled, ref }: Props) {
  const { t } = useTranslation('assemblies');
  const [query, setQuery] = useState('');
  const [open, setOpen] = useState(false);
  const [most, setMost] = useState(ROWS);
  const found = useMemo(() => findCandidates(candidates, query), [candidates, query]);
  const chosen = candidates.find(({ _id }) => _id === value);
  const search = (text: string) => {
    setQuery(text);
    setMost(ROWS);
    setOpen(true);
  };

  if (chosen) {
    return (
      <FieldFrame label={t('proxy.delegateField')} required error={error}>
        <View style={styles.chosen}>
          <Icon name="user-check" color={COLORS.success} />
          <Text numberOfLines={lineLimit(2)} style={[styles.name, styles.fill]}>
            {delegateLabel(chosen)}
          </Text>
          <IconButton
            icon="x"
            variant="ghost"
            accessibilityLabel={t('proxy.changeDelegate')}
            disabled={disabled}
            onPress={() => {
              onChange(null);
              setOpen(true);
            }}
          />
        </View>
      </FieldFrame>
    );
  }
  return (
    <View style={styles.field}>
      <Input
        ref={ref}
        label={t('proxy.delegateField')}
        required
        error={error}
        disabled={disabled}
        icon="search"
        placeholder={t('proxy.searchOwner')}
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="search"
        value={query}
        onChange={search}
        onFocus={() => setOpen(true)}
      />
      {!!query && (
        <Button
          title={t('proxy.clearSearch')}
          variant="text"
          size="small"
          onPress={() => search('')}
          style={styles.end}
        />
      )}
      {open && (
        <ScrollView
          nestedScrollEnabled
          keyboardShouldPersistTaps="handled"
          scrollEventThrottle={100}
          onScroll={({ nativeEvent: { contentOffset, layoutMeasurement, contentSize } }) => {
            const isNearEnd = contentOffset.y + 2 * layoutMeasurement.height > contentSize.height;
            if (isNearEnd && most < found.length) setMost(most + ROWS);
          }}
          style={styles.list}
        >
          {!found.length && (
            <Text accessibilityLiveRegion="polite" style={styles.note}>
              {t('proxy.noOwners')}
            </Text>
          )}
          {!query.trim() && candidates.length > FEW && (
            <Text style={styles.note}>{t('proxy.searchHint', { count: candidates.length })}</Text>
          )}
          {found.slice(0, most).map((candidate) => (
            <CandidateRow
              key={candidate._id}
              candidate={candidate}
              disabled={disabled}
              onPress={() => {
                onChange(candidate._id);
                setQuery('');
                setOpen(false);
              }}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

interface RowProps {
  candidate: Candidate;
  disabled?: boolean;
  onPress: () => void;
}

function CandidateRow({ candidate, disabled, onPress }: RowProps) {
  const { t } = useTranslation('assemblies');
  const isFull = !!candidate.atLimit && t('proxy.delegateAtLimit');
  const about = [unitsOf(candidate), isFull].filter(Boolean).join(' · ');
  return (
    <Pressable
      role="button"
      aria-label={[delegateLabel(candidate), isFull].filter(Boolean).join('. ')}
      aria-disabled={!!isFull || disabled}
      disabled={!!isFull || disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed, !!isFull && styles.dimmed]}
    >
      <Text style={styles.name}>{fullNameOf(candidate)}</Text>
      {!!about && <Text style={styles.about}>{about}</Text>}
    </Pressable>
  );
}

const frame = { borderRadius: RADIUS.lg, borderWidth: 1, borderColor: COLORS.border };
const styles = StyleSheet.create({
  field: { gap: SPACING.sm },
  end: { alignSelf: 'flex-end' },
  fill: { flex: 1 },
  chosen: {
    ...frame,
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 59,
    paddingLeft: SPACING.lg,
    paddingVertical: SPACING.xs,
    backgroundColor: COLORS.inputBackground,
  },
  list: { ...frame, maxHeight: 300, backgroundColor: COLORS.surface },
  note: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary, padding: SPACING.lg },
  row: { minHeight: 52, justifyContent: 'center', paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
  pressed: { backgroundColor: COLORS.surfaceLight },
  dimmed: { opacity: 0.5 },
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  about: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
