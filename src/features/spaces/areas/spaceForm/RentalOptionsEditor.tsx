/*
 * Edits the list of rental packages within the area's form. The form owns the drafts: the editor
 * adds new ones to it, and each card reads and writes its own through the entry it is given.
 * Whether a package is for the full day, and whether it has a price for extra hours, decides which
 * fields its card shows; the handlers change dependent values in the same step.
 */
import { memo, type ComponentProps } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { EntryCard } from '@/kit/forms/EntryCard';
import type { FormEntry, FormPart } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { MAX_RENTAL_OPTIONS, newDraft, type RentalDraft } from './rentalOptions';
import type { SpaceFormValues } from './values';

/** The packages that an area is let in. */
export function RentalOptionsEditor({ form }: { form: FormPart<SpaceFormValues> }) {
  const { t } = useTranslation('adminUsers');
  // The error and the ref belong to the list as a whole and sit on the frame around it; the fields
  // of a package get their own from its entry.
  const { error, ref } = form.field('rentalOptions');
  // Cards are keyed by the draft's `key`, not by position, so removing the first package doesn't
  // move its inputs' state to the next one. The number in the title does move up. At
  // `MAX_RENTAL_OPTIONS` the button to add disappears.
  const drafts = form.entries('rentalOptions');
  return (
    <View style={styles.editor}>
      <View style={styles.head}>
        <Heading>{t('spaceForm.rental.title')}</Heading>
        <Text style={styles.help}>{t('spaceForm.rental.helper')}</Text>
      </View>
      <FieldFrame error={error} ref={ref}>
        <View style={styles.drafts}>
          {drafts.map((draft, at) => (
            <Draft key={draft.key} draft={draft} number={at + 1} />
          ))}
        </View>
      </FieldFrame>
      {drafts.length < MAX_RENTAL_OPTIONS && (
        <Button
          title={t('spaceForm.rental.add')}
          icon="plus"
          variant="outline"
          size="small"
          fullWidth
          disabled={form.busy}
          onPress={() => form.add('rentalOptions', newDraft())}
        />
      )}
    </View>
  );
}

/**
 * `memo` lets a card skip drawing while its entry and number stay the same, so typing in one
 * package needn't redraw the others if the form keeps their entries.
 */
const Draft = memo(function Draft({ draft, number }: { draft: FormEntry<RentalDraft>; number: number }) {
  const { t } = useTranslation('adminUsers');
  // `set` writes several values at once where one depends on another. Switching to the full day
  // also empties the price and the maximum of extra hours, whose fields then disappear; switching
  // back leaves them empty. `hours` is merely hidden and keeps its value. These `onChange` props
  // must stand after the spread of `field`, or the field's own handler would replace them.
  const { field, set, values } = draft;
  // A first price for extra hours brings a maximum of 2 with it: a price of 50 with no maximum
  // sets 50 and 2. If the maximum is already 4, a new price leaves it at 4. The field for the
  // maximum shows only while the price isn't null, so a price of 0 keeps it visible.
  const { name, fullDay, extraHoursPrice, maxExtraHours, isActive } = values;
  return (
    <View style={!isActive && styles.inactive}>
      <EntryCard
        entry={draft}
        title={name.trim() || t('spaceForm.rental.optionN', { n: number })}
        removeText={t('spaceForm.rental.remove')}
        removeIcon={RedBin}
        removeLabel={t('spaceForm.rental.removeA11y', { n: number })}
      >
        <Input
          {...field('name')}
          label={t('spaceForm.rental.name')}
          placeholder={t('spaceForm.rental.namePlaceholder')}
          maxLength={60}
        />
        <Input
          {...field('description')}
          label={t('spaceForm.rental.description')}
          placeholder={t('spaceForm.rental.descriptionPlaceholder')}
          multiline
          maxLength={300}
        />
        <FieldRow>
          <NumberField {...field('maxPeople')} label={t('spaceForm.rental.maxPeople')} maxLength={5} />
          {!fullDay && (
            <NumberField {...field('hours')} label={t('spaceForm.rental.hours')} decimals={2} maxLength={5} />
          )}
        </FieldRow>
        <SwitchRow
          {...field('fullDay')}
          label={t('spaceForm.rental.fullDay')}
          help={t('spaceForm.rental.fullDayHelper')}
          onChange={(on) => set(on ? { fullDay: on, extraHoursPrice: null, maxExtraHours: null } : { fullDay: on })}
        />
        <FieldRow>
          <Amount {...field('price')} label={t('spaceForm.rental.price')} placeholder="0" />
          <Amount {...field('deposit')} label={t('spaceForm.rental.deposit')} placeholder="0" />
        </FieldRow>
        {!fullDay && (
          <View style={styles.head}>
            <FieldRow>
              <Amount
                {...field('extraHoursPrice')}
                label={t('spaceForm.rental.extraHoursPrice')}
                placeholder={t('spaceForm.rental.optional')}
                onChange={(price) =>
                  set({ extraHoursPrice: price, maxExtraHours: maxExtraHours ?? (price === null ? null : 2) })
                }
              />
              {extraHoursPrice !== null && (
                <NumberField {...field('maxExtraHours')} label={t('spaceForm.rental.maxExtraHours')} maxLength={2} />
              )}
            </FieldRow>
            <Text style={styles.help}>{t('spaceForm.rental.extraHelper')}</Text>
          </View>
        )}
        <SwitchRow
          {...field('isActive')}
          label={t('spaceForm.rental.active')}
          help={t('spaceForm.rental.activeHelper')}
        />
      </EntryCard>
    </View>
  );
});

/**
 * Defined outside the card so that it stays the same component between renders; one created inside
 * would be mounted anew each time.
 */
const RedBin = () => <Icon name="trash" size={18} color={COLORS.danger} />;

/**
 * `money` and `maxLength` come after the spread, so a caller can't override them.
 */
const Amount = (field: ComponentProps<typeof NumberField>) => <NumberField {...field} money maxLength={8} />;

const styles = StyleSheet.create({
  editor: { gap: SPACING.md },
  head: { gap: SPACING.xs },
  help: TEXTS.small,
  drafts: { gap: SPACING.md },
  inactive: { opacity: 0.6 },
});
