/*
 * Lets a person enter how many will come and pick a rental package, with extra hours where the
 * package sells them. Each change is worked out by changePeople or changeRental from the current
 * draft and day. It then goes straight into the form or, for a new package, through onChoose,
 * since the parent may have slots to select as well. The packages and the chosen one come from the
 * reading, and Package draws a single choice and reports a press.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { DayAvailability } from '@/api/reservations';
import type { RentalOption } from '@/api/spaces';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatTime, onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { radioStop } from '@/kit/fields/radios';
import { Tick } from '@/kit/fields/Tick';
import type { FormPart } from '@/kit/forms/useForm';
import { IconButton } from '@/kit/IconButton';
import { unbroken } from '@/kit/layout/letters';
import { changePeople, changeRental, type Choices, type Draft, type Reading } from './draft';
import { parseCount } from './numbers';
import { optionFits, rentalAmounts } from './rentals';
import { timeAtEnd } from './sentences';

interface Props {
  form: FormPart<Choices>;
  draft: Draft;
  reading: Reading;
  day?: DayAvailability;
  /** A package was chosen; one for the full day selects all its slots as well. */
  onChoose: (changes: Partial<Choices>) => void;
}

/** An area that is let in packages: how many people come, and which one they take. */
export function RentalSection({ form, draft, reading, day, onChoose }: Props) {
  const { t } = useTranslation('reservations');
  const { busy, field, set } = form;
  const { options, option, run, slotMinutes, selection } = reading;
  const people = parseCount(draft.people);
  // Takes value and onChange out, so that FieldFrame gets only the rest of the field's props; the
  // packages inside it do the choosing themselves.
  const { value: _chosen, onChange: _onChange, ...packages } = field('rentalOption');
  // The most extra hours that can be added, where 0 hides the stepper. A package with an hourly
  // price and maxExtraHours 3 gives 3, without a maximum it gives 1, and a full-day package or one
  // without such a price gives 0.
  const most = option?.extraHoursPrice && !option.fullDay ? option.maxExtraHours || 1 : 0;
  // Packages that do not fit are disabled and so are no candidates for the tab stop, except the
  // chosen one, which stays in the list even when the number of people has outgrown it.
  const tabIndexOf = radioStop(
    options.filter((each) => each === option || optionFits(each, people)),
    option,
  );
  // Has no bounds of its own: the two buttons are disabled at 0 and at most, which keeps their
  // steps within that range.
  const addHour = (by: number) => set(changeRental(draft, day, { extraHours: draft.extraHours + by }));

  // A package by the hour tells the length to pick: a run of 4 slots of 30 minutes gives 2 hours.
  // A full-day one needs both a selection and opening hours; lacking either, it says the day is
  // not free, but only once day is there, so nothing is claimed before.
  const hint = () => {
    if (!option) return '';
    if (!option.fullDay) return t('rental.pickStart', { count: (run * slotMinutes) / 60 });
    if (!selection || !day?.day) return day ? t('rental.dayNotFree') : '';
    return t('rental.fullDayRange', { from: formatTime(day.day.open), to: timeAtEnd(day.day.close) });
  };

  // Pressing the chosen package again does nothing, which keeps its extra hours. Another package
  // starts from 0 extra hours, since its maximum may be lower or it may sell none.
  return (
    <Card title={t('rental.title')}>
      <Input
        {...field('people')}
        onChange={(typed) => set(changePeople(draft, day, typed))}
        label={t('rental.peopleLabel')}
        placeholder={t('rental.peoplePlaceholder')}
        required
        keyboardType="number-pad"
        maxLength={5}
        clean={onlyDigits}
      />
      <FieldFrame {...packages}>
        <View role="radiogroup" aria-label={t('rental.title')} style={styles.rows}>
          {options.map((each) => (
            <Package
              key={each._id}
              option={each}
              selected={each === option}
              fits={optionFits(each, people)}
              busy={busy}
              tabIndex={tabIndexOf(each)}
              onPress={() =>
                each === option || onChoose(changeRental(draft, day, { rentalOption: each._id ?? null, extraHours: 0 }))
              }
            />
          ))}
        </View>
      </FieldFrame>
      {most > 0 && (
        <View style={styles.stepper}>
          <Text accessibilityLiveRegion="polite" style={styles.count}>
            {t('rental.extraHours', { count: draft.extraHours })}
          </Text>
          <IconButton
            icon="minus"
            variant="outlined"
            accessibilityLabel={t('rental.lessHours')}
            disabled={busy || draft.extraHours <= 0}
            onPress={() => addHour(-1)}
          />
          <IconButton
            icon="plus"
            variant="outlined"
            accessibilityLabel={t('rental.moreHours')}
            disabled={busy || draft.extraHours >= most}
            onPress={() => addHour(1)}
          />
        </View>
      )}
      {!!hint() && <Text style={styles.hint}>{hint()}</Text>}
    </Card>
  );
}

interface PackageProps {
  option: RentalOption;
  selected: boolean;
  fits: boolean;
  busy: boolean;
  tabIndex: 0 | -1;
  onPress: () => void;
}

function Package({ option, selected, fits, busy, tabIndex, onPress }: PackageProps) {
  const { t } = useTranslation('reservations');
  const { name, description, maxPeople, fullDay, durationMinutes, extraHoursPrice, maxExtraHours } = option;
  // Called with the option alone, so these prices do not follow the extra hours picked in the
  // stepper.
  const { price, deposit, total } = rentalAmounts(option);
  // Minutes become hours by division, so 90 gives 1.5; a missing duration counts as 0.
  const duration = fullDay ? t('rental.fullDay') : t('rental.hours', { count: (durationMinutes ?? 0) / 60 });
  // The same lines are drawn and read out in the label, and each one's text is its React key, so
  // two equal lines would clash. A deposit above 0 brings the line with rent, deposit and total;
  // otherwise the total stands alone.
  const lines = [
    description,
    t('rental.meta', { n: maxPeople, duration }),
    deposit > 0
      ? unbroken(
          t('rental.pricesLine', {
            rent: formatCurrency(price),
            deposit: formatCurrency(deposit),
            total: formatCurrency(total),
          }),
        )
      : t('rental.priceOnly', { total: formatCurrency(total) }),
    extraHoursPrice && t('rental.extraLine', { count: maxExtraHours || 1, price: formatCurrency(extraHoursPrice) }),
  ].filter((line) => !!line);
  // Goes into the label as well as onto the tile, so that a screen reader gives the reason along
  // with the disabled state.
  const tooMany = fits ? '' : t('rental.tooMany', { n: maxPeople });
  const disabled = busy || !fits;

  return (
    <Pressable
      role="radio"
      aria-checked={selected}
      aria-label={[name, ...lines, tooMany].filter(Boolean).join('. ')}
      aria-disabled={disabled}
      disabled={disabled}
      tabIndex={tabIndex}
      onPress={onPress}
      style={({ pressed }) => [
        styles.package,
        selected && styles.selected,
        pressed && styles.pressed,
        !fits && styles.faint,
      ]}
    >
      <Tick round checked={selected} />
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {lines.map((line) => (
          <Text key={String(line)} style={styles.hint}>
            {line}
          </Text>
        ))}
        {!!tooMany && <Text style={styles.tooMany}>{tooMany}</Text>}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  package: {
    flexDirection: 'row',
    gap: SPACING.md,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  selected: { borderColor: COLORS.accent, backgroundColor: withAlpha(COLORS.accent, 0.08) },
  pressed: { backgroundColor: COLORS.surfaceLight },
  faint: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  name: { fontFamily: FONTS.semiBold, fontSize: 16, color: COLORS.text },
  hint: TEXTS.small,
  tooMany: { ...TYPOGRAPHY.bodySm, color: COLORS.danger },
  stepper: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  count: { ...TEXTS.plain, flex: 1 },
});
