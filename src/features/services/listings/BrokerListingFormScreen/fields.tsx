/*
 * Draws the sections of the listing form, each as a component that groups related fields. A
 * section holds no state of its own: it takes `field` from the form, calls it with a key of
 * `ListingValues` and spreads the result onto an input, which ties that input to the form's value.
 * Only the price section also reads the current values, because the chosen operation decides which
 * prices it shows. Visible texts come from the 'broker' translations, while the choices come from
 * word lists shared with the rest of the app. The keys must match those that `valuesOf` fills and
 * `listingOf` sends.
 */
import { useMemo, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import {
  AMENITIES,
  AMENITY_LABELS,
  CURRENCIES,
  FEATURE_LABELS,
  FEATURES,
  HIGHLIGHTS,
  OPERATION_LABELS,
  OPERATIONS,
  PROPERTY_TYPE_LABELS,
  PROPERTY_TYPES,
  RENT_PERIODS,
} from '@/api/listingWords';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { DateField } from '@/kit/fields/DateField';
import { FieldLabel } from '@/kit/fields/FieldFrame';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { FIELDS } from '@/kit/fields/personFields';
import { PlaceField } from '@/kit/fields/PlaceField';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import { SectionTitle } from '@/kit/SectionHead';
import { CodeField } from './CodeField';
import type { ListingValues } from './values';

/**
 * Sections get only a part of the form, enough to draw and edit fields. Sending and checking stay
 * with the screen.
 */
interface Props {
  form: FormPart<ListingValues>;
}

/** With a decimal, since units are offered with "2.5 bathrooms". */
const COUNT = { decimals: 1, keyboardType: 'number-pad', maxLength: 4 } as const;
/**
 * Shared by the sale price, the rent and the maintenance fee, so that the three amounts are typed
 * under the same limits.
 */
const AMOUNT = { money: true, maxLength: 14 } as const;

/**
 * `required` only marks the title. It suits sections such as the location and the photos, where
 * the whole section stands for one required value, and it checks nothing itself.
 */
interface SectionProps {
  title: string;
  required?: boolean;
  children: ReactNode;
}
/**
 * Also used by the screen itself for the photos, so that a section drawn outside these components
 * looks the same.
 */
export const Section = ({ title, required, children }: SectionProps) => (
  <View style={styles.section}>
    <SectionTitle title={title} required={required} />
    <Card gap={SPACING.lg}>{children}</Card>
  </View>
);

/**
 * The child is typed as a string, so a hint can hold a translated text but no nested elements.
 */
export const Hint = ({ children }: { children: string }) => <Text style={styles.hint}>{children}</Text>;
/** Stands above a field that has no label of its own. */
export const LabelledHint = ({ label, children }: { label: string; children: string }) => (
  <View>
    <FieldLabel label={label} />
    <Hint>{children}</Hint>
  </View>
);

/**
 * The operation chosen here steers `PriceFields`: 'rent' hides the sale price there and 'sale'
 * hides the rent fields. The chips have an `accessibilityLabel` instead of a visible label because
 * the section's title already shows the same words. The date is clearable because an empty text,
 * meaning no date, is a valid value for it.
 */
export function OperationFields({ form: { field } }: Props) {
  const { t } = useTranslation('broker');
  return (
    <Section title={t('form.operation')}>
      <CodeField
        {...field('operation')}
        accessibilityLabel={t('form.operation')}
        codes={OPERATIONS}
        labels={OPERATION_LABELS}
      />
      <DateField {...field('availableFrom')} label={t('form.availableFrom')} clearable />
    </Section>
  );
}

/**
 * Each price is hidden by the one operation that rules it out instead of being shown by those that
 * need it. With 'sale_and_rent' neither condition hides anything, so both prices appear, and an
 * operation that isn't known here would show both too. Nothing in this section clears the value of
 * a field that it hides.
 */
export function PriceFields({ form: { field, values } }: Props) {
  const { t } = useTranslation('broker');
  // Maps each period's code to its translated word, so 'monthly' would get the text of
  // 'periods.monthly'. The other label tables are constants, but this one needs `t`, so it is
  // built inside the component and kept until `t` changes.
  const periods = useMemo(
    () => Object.fromEntries(RENT_PERIODS.map((period) => [period, t(`periods.${period}`)])),
    [t],
  );
  return (
    <Section title={t('form.pricing')}>
      <CodeField {...field('currency')} label={t('form.currency')} codes={CURRENCIES} />
      {values.operation !== 'rent' && (
        <NumberField {...field('salePrice')} label={t('form.salePrice')} placeholder="385000" required {...AMOUNT} />
      )}
      {values.operation !== 'sale' && (
        <>
          <NumberField {...field('rentPrice')} label={t('form.rentPrice')} placeholder="2400" required {...AMOUNT} />
          <CodeField {...field('rentPeriod')} label={t('form.rentPeriod')} codes={RENT_PERIODS} labels={periods} />
          <NumberField {...field('minimumLeaseMonths')} label={t('form.minLease')} placeholder="12" {...COUNT} />
        </>
      )}
      <NumberField {...field('maintenanceFee')} label={t('form.maintFee')} placeholder="310" {...AMOUNT} />
      <SwitchRow {...field('negotiable')} label={t('form.negotiable')} />
    </Section>
  );
}

/**
 * An empty count and a zero differ here: `listingOf` leaves out an empty one but sends 0 bedrooms
 * as 0. The four counts share `COUNT`, whose four characters have room for "12.5". The area takes
 * two decimals instead, and its unit isn't asked for because `listingOf` adds square metres.
 */
export function UnitFields({ form: { field } }: Props) {
  const { t } = useTranslation('broker');
  return (
    <Section title={t('form.unitData')}>
      <CodeField
        {...field('propertyType')}
        label={t('form.propertyType')}
        codes={PROPERTY_TYPES}
        labels={PROPERTY_TYPE_LABELS}
      />
      <FieldRow>
        <NumberField {...field('bedrooms')} label={t('form.bedrooms')} {...COUNT} />
        <NumberField {...field('bathrooms')} label={t('form.bathrooms')} {...COUNT} />
      </FieldRow>
      <FieldRow narrowest={135}>
        <NumberField {...field('halfBathrooms')} label={t('form.halfBaths')} {...COUNT} />
        <NumberField {...field('parkingSpaces')} label={t('form.parking')} {...COUNT} />
      </FieldRow>
      <NumberField {...field('builtArea')} label={t('form.builtArea')} placeholder="128" decimals={2} maxLength={14} />
      <Input
        {...field('cadastralNumber')}
        label={t('form.cadastral')}
        placeholder={t('form.cadastralPh')}
        autoCapitalize="none"
      />
      <SwitchRow {...field('petsAllowed')} label={t('form.pets')} />
      <SwitchRow {...field('showExactAddress')} label={t('form.showExact')} />
    </Section>
  );
}

/**
 * Typing the labels as a record over the codes makes the type check fail when a code has no label.
 * The value is widened to a plain string because the form keeps its choices as `string[]`.
 */
const optionsOf = <Code extends string>(codes: readonly Code[], labels: Record<Code, string>) =>
  codes.map((value) => ({ value: value as string, label: labels[value] }));
/**
 * Built once when the module loads, so the chips get the same array at every render.
 */
const AMENITY_OPTIONS = optionsOf(AMENITIES, AMENITY_LABELS);
const FEATURE_OPTIONS = optionsOf(FEATURES, FEATURE_LABELS);
/**
 * A highlight is stored as its visible text and has no code, so value and label are the same.
 * `valuesOf` looks stored highlights up in the same list, so after an entry is reworded, listings
 * with the old wording show it among the owner's own highlights.
 */
const HIGHLIGHT_OPTIONS = HIGHLIGHTS.map((value) => ({ value, label: value }));

/**
 * The two lists look alike but go to different places: `listingOf` sends the amenities with the
 * building and the features with the unit.
 */
export function AmenityFields({ form: { field } }: Props) {
  const { t } = useTranslation('broker');
  return (
    <>
      <Section title={t('form.amenities')}>
        <ChoiceChips
          multiple
          {...field('amenities')}
          accessibilityLabel={t('form.amenities')}
          options={AMENITY_OPTIONS}
        />
      </Section>
      <Section title={t('form.features')}>
        <ChoiceChips
          multiple
          {...field('features')}
          accessibilityLabel={t('form.features')}
          options={FEATURE_OPTIONS}
        />
      </Section>
    </>
  );
}

/**
 * The location is one form value made of two texts, which `PlaceField` edits together and
 * `listingOf` turns into a point. The mark at the section's title belongs to that value; the other
 * fields here carry no mark.
 */
export function BuildingFields({ form: { field } }: Props) {
  const { t } = useTranslation('broker');
  return (
    <Section title={t('form.location')} required>
      <PlaceField
        {...field('location')}
        help={t('form.coordsHint')}
        latitude={{ label: t('form.latitude'), placeholder: '9.0107' }}
        longitude={{ label: t('form.longitude'), placeholder: '-79.4661' }}
      />
      <NumberField {...field('yearBuilt')} label={t('form.yearBuilt')} placeholder="2019" maxLength={5} />
      <Input {...field('neighborhood')} label={t('form.neighborhood')} autoCapitalize="words" />
      <FieldRow>
        <Input {...field('province')} label={t('form.province')} autoCapitalize="words" />
        <Input
          {...field('postalCode')}
          label={t('form.postalCode')}
          autoComplete="postal-code"
          textContentType="postalCode"
          autoCapitalize="none"
        />
      </FieldRow>
    </Section>
  );
}

/** `children`: the description's field. */
export function ContentFields({ form: { field }, children }: Props & { children: ReactNode }) {
  // Highlights are spread over two fields: chips for the ready-made ones and a text with one of
  // the owner's own per line. `listingOf` joins them, chips first, and keeps ten. With eight chips
  // chosen, only the first two lines of the text are sent.
  const { t } = useTranslation('broker');
  return (
    <Section title={t('form.content')}>
      <Input
        {...field('title')}
        label={t('form.titleField')}
        placeholder={t('form.titlePh')}
        required
        autoCapitalize="sentences"
        maxLength={120}
      />
      {children}
      <Input {...field('summary')} label={t('form.summary')} />
      <LabelledHint label={t('form.highlights')}>{t('form.highlightsHint')}</LabelledHint>
      <ChoiceChips
        multiple
        {...field('highlights')}
        accessibilityLabel={t('form.highlights')}
        options={HIGHLIGHT_OPTIONS}
      />
      <Input
        {...field('otherHighlights')}
        label={t('form.highlightsOther')}
        placeholder={t('form.highlightsPh')}
        multiline
        numberOfLines={2}
      />
    </Section>
  );
}

/**
 * The order of the props matters: `FIELDS` supplies the general settings for a name or a phone,
 * and the label written after it wins over one that the preset may bring. The form is flat, so
 * these keys carry the prefix `showing`, and `listingOf` nests them again under `showing`.
 */
export function ShowingFields({ form: { field } }: Props) {
  const { t } = useTranslation('broker');
  return (
    <Section title={t('form.showing')}>
      <Hint>{t('form.showingHint')}</Hint>
      <Input {...field('showingName')} {...FIELDS.fullName} label={t('form.showingName')} required />
      <Input
        {...field('showingPhone')}
        {...FIELDS.phone}
        label={t('form.showingPhone')}
        placeholder="+507 6000 0000"
        required
      />
      <Input
        {...field('showingNotes')}
        label={t('form.showingNotes')}
        placeholder={t('form.showingNotesPh')}
        multiline
        numberOfLines={2}
      />
    </Section>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.sm, marginTop: SPACING.sm },
  hint: TEXTS.small,
});
