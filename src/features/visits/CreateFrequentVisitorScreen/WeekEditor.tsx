/*
 * Edits a visitor's week, one card per day with a switch, two times and hints. The week belongs to
 * the parent: each edit goes up from a day's card, is turned into a new week by the helpers from
 * './week', and comes back as `value`. The cards themselves derive everything they show from their
 * row.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { fieldA11yLabel, FieldError, type FieldProps } from '@/kit/fields/FieldFrame';
import { FieldRow } from '@/kit/fields/Fields';
import { Toggle } from '@/kit/fields/SwitchRow';
import { TimeField } from '@/kit/fields/TimeField';
import { Heading } from '@/kit/Heading';
import { longDay } from '../frequentVisitor';
import { slotStatus, WEEK } from '../schedule';
import { changeDay, copyScheduleFrom, dayToCopy, slotsOfDay, type DayRow } from './week';

type Props = Pick<FieldProps<DayRow[]>, 'value' | 'onChange' | 'error' | 'disabled' | 'ref'>;

/** The days and hours of a scheduled visitor. */
export function WeekEditor({ value: week, onChange, error, disabled, ref }: Props) {
  const { t } = useTranslation('owner');
  // The copied hours go to the parent at once, with a short notice, because the days that change
  // may be out of sight.
  const copy = (day: number) => {
    onChange(copyScheduleFrom(week, day));
    toast.info(t('createFrequentVisitor.scheduleCopied'));
  };

  // WEEK sets the order of the cards, while its day numbers are used as indexes into `week`. The
  // rows must therefore stay at the index of their day, whatever order is shown. The copy button
  // appears only on the day that dayToCopy picks from the current week, so it can move after an
  // edit.
  return (
    <View ref={ref} style={styles.section}>
      <View>
        <Heading>{t('createFrequentVisitor.scheduleTitle')}</Heading>
        <Text style={styles.small}>{t('createFrequentVisitor.scheduleSubtitle')}</Text>
      </View>
      <FieldError error={error} />
      {WEEK.map((day) => (
        <Day
          key={day}
          row={week[day]}
          disabled={disabled}
          onEdit={(change) => onChange(changeDay(week, day, change))}
          onCopy={dayToCopy(week) === day ? () => copy(day) : undefined}
        />
      ))}
    </View>
  );
}

interface DayProps {
  row: DayRow;
  disabled?: boolean;
  /**
   * Takes the same partial change as changeDay, so a card reports only what was edited, such as {
   * startTime: '09:00' }, and needn't know the rest of the week.
   */
  onEdit: (change: Parameters<typeof changeDay>[2]) => void;
  /**
   * Left out for days that can't be copied from; the card then has no copy button.
   */
  onCopy?: () => void;
}

function Day({ row, disabled, onEdit, onCopy }: DayProps) {
  const { t } = useTranslation('owner');
  const { isEnabled, startTime, endTime } = row;
  // The two time fields stand for the first slot, so only later ones are listed, as plain text.
  // Slots 08:00 to 10:00 and 14:00 to 16:00 give '+ 14:00 - 16:00'.
  const further = slotsOfDay(row).slice(1);
  const name = longDay(row.dayOfWeek);
  // A day that is switched off counts as 'ok' whatever its hours, so neither the overnight hint
  // nor the error for equal times appears on it.
  const status = isEnabled ? slotStatus(row) : 'ok';
  // The day's name is part of the spoken labels of the switch and the times, as the visible 'from'
  // and 'to' are the same on each card.
  return (
    <View style={[styles.day, status === 'same' && styles.wrong]}>
      <View style={styles.head}>
        <Text style={styles.name}>{name}</Text>
        <Toggle
          label={t('createFrequentVisitor.dayToggle', { day: name })}
          value={isEnabled}
          disabled={disabled}
          onChange={(on) => onEdit({ isEnabled: on })}
        />
      </View>
      {isEnabled && (
        <FieldRow>
          <TimeField
            label={t('createFrequentVisitor.from')}
            accessibilityLabel={fieldA11yLabel(`${t('createFrequentVisitor.from')}, ${name}`, false, startTime)}
            value={startTime}
            disabled={disabled}
            onChange={(time) => onEdit({ startTime: time })}
          />
          <TimeField
            label={t('createFrequentVisitor.to')}
            accessibilityLabel={fieldA11yLabel(`${t('createFrequentVisitor.to')}, ${name}`, false, endTime)}
            value={endTime}
            disabled={disabled}
            onChange={(time) => onEdit({ endTime: time })}
          />
        </FieldRow>
      )}
      {isEnabled && further.length > 0 && (
        <Text style={styles.small}>{further.map((slot) => `+ ${slot.startTime} - ${slot.endTime}`).join('  ')}</Text>
      )}
      {status === 'overnight' && <Text style={styles.small}>{t('createFrequentVisitor.overnightHint')}</Text>}
      {status === 'same' && <FieldError error={t('createFrequentVisitor.sameTimeError')} />}
      {onCopy && (
        <Button
          title={t('createFrequentVisitor.copySchedule')}
          icon="copy"
          variant="text"
          size="small"
          disabled={disabled}
          onPress={onCopy}
        />
      )}
    </View>
  );
}

/**
 * `wrong` only replaces the border's colour, and works because it comes after `day` in the card's
 * style list.
 */
const styles = StyleSheet.create({
  section: { gap: SPACING.md },
  small: TEXTS.small,
  day: {
    gap: SPACING.sm,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.borderLight,
    backgroundColor: COLORS.surface,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  name: { ...TYPOGRAPHY.button, color: COLORS.text },
  wrong: { borderColor: COLORS.danger },
});
