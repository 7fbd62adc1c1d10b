/*
 * Draws the two kinds of access as a group of radio cards. It holds no state: the card whose type
 * equals `value` is shown as selected, and a press reports the type of the pressed card to the
 * parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor } from '../../../api/frequentVisitors';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import type { FieldProps } from '../../../kit/FieldFrame';
import { Tick } from '../../../kit/Tick';

/**
 * Taken from the API's record, so the options below can't drift from what the server accepts
 * without a type error.
 */
type AccessType = FrequentVisitor['accessType'];

type Props = Pick<FieldProps<AccessType>, 'value' | 'onChange' | 'disabled' | 'ref'>;

/** Any day and time, or only the visitor's hours. */
export function AccessTypes({ value, onChange, disabled, ref }: Props) {
  const { t } = useTranslation('owner');
  // The titles and descriptions are translation keys, not texts. `as const` keeps them and the
  // types as literals, so `onChange` gets an AccessType and not just any string.
  const options = [
    { type: 'PERMANENT', title: 'accessPermanent', description: 'accessPermanentDesc' },
    { type: 'SCHEDULED', title: 'accessScheduled', description: 'accessScheduledDesc' },
  ] as const;
  return (
    <View ref={ref} role="radiogroup" aria-label={t('createFrequentVisitor.accessType')} style={styles.group}>
      {options.map((option) => {
        // A value that matches neither option leaves both unchecked.
        const selected = option.type === value;
        const title = t(`createFrequentVisitor.${option.title}`);
        const description = t(`createFrequentVisitor.${option.description}`);
        // The card is one radio to a screen reader, and its label joins title and description
        // because the texts inside aren't read separately.
        return (
          <Pressable
            key={option.type}
            role="radio"
            aria-checked={selected}
            aria-label={`${title}. ${description}`}
            disabled={disabled}
            onPress={() => onChange(option.type)}
            style={[styles.option, selected && styles.selected]}
          >
            <Tick round checked={selected} />
            <View style={styles.texts}>
              <Text style={styles.title}>{title}</Text>
              <Text style={styles.description}>{description}</Text>
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Selecting changes the border's colour but not its width, so the cards don't move.
 */
const styles = StyleSheet.create({
  group: { gap: SPACING.md },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  selected: { borderColor: COLORS.accent },
  texts: { flex: 1, gap: 2 },
  title: { ...TYPOGRAPHY.button, color: COLORS.text },
  description: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
});
