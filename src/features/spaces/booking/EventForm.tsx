/*
 * Lays out the fields for a class or event that neighbours can join, from its description and cost
 * to its capacities and presentation. The values live in the form that is passed in: field(name)
 * gives an input its value and change handler, so an edit goes to the form and comes back as new
 * values. Two of those values steer the layout: costType decides whether an amount is asked for,
 * and registrantsPublic picks the help text of its switch.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Space } from '@/api/spaces';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Divider } from '@/kit/Divider';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { NumberField } from '@/kit/fields/NumberField';
import { FIELDS } from '@/kit/fields/personFields';
import { SegmentedControl } from '@/kit/fields/SegmentedControl';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import type { FormPart } from '@/kit/forms/useForm';
import { EventPresentationFields } from '../events/EventPresentationFields';
import type { Choices } from './draft';

interface Props {
  form: FormPart<Choices>;
  space: Space;
  /** How many people the area or the chosen package has room for. */
  places?: number;
  isAdmin: boolean;
}

/** What neighbours are told of a class or event, and how they sign up. */
export function EventForm({ form, space, places, isAdmin }: Props) {
  const { t } = useTranslation('reservations');
  const { field, values } = form;
  // An admin is shown the area's own capacity, others the places of the area or package. A 0 or
  // null becomes undefined, so that neither the suffix nor the admin hint appears: with places 12
  // a neighbour's label ends in the text for 12, with 0 it is the plain label.
  const n = (isAdmin ? space.capacity : places) || undefined;
  const room = n && t(isAdmin ? 'create.event.maxCapSuffixAdmin' : 'create.event.maxCapSuffix', { n });
  // EventPresentationFields takes the value and the handler of each field under separate names, so
  // these four are fetched here and not spread like the others.
  const [cover, style, script, notes] = [field('cover'), field('style'), field('scriptTitle'), field('notes')];

  // Props written after a spread win, so the instructor field keeps its own label, placeholder and
  // maxLength over any that FIELDS.fullName brings. The amount is mounted only while costType is
  // not NONE, and nothing here clears it when it goes. The maxCapacity placeholder uses ??, so 0
  // places reads as 0 and only an unknown number as a dash.
  return (
    <Fields>
      <Input
        {...field('description')}
        label={t('create.event.descLabel')}
        placeholder={t('create.event.descPlaceholder')}
        required
        autoCapitalize="sentences"
        maxLength={200}
      />
      <Input
        {...field('instructor')}
        {...FIELDS.fullName}
        label={t('create.event.instructorLabel')}
        placeholder={t('create.event.instructorPlaceholder')}
        maxLength={100}
      />
      <SegmentedControl
        {...field('costType')}
        label={t('create.event.costLabel')}
        options={[
          { value: 'NONE', label: t('create.event.costNone') },
          { value: 'PER_PERSON', label: t('create.event.costPerPerson') },
          { value: 'GLOBAL', label: t('create.event.costGlobal') },
        ]}
      />
      {values.costType !== 'NONE' && (
        <NumberField
          {...field('cost')}
          label={t('create.event.costAmountLabel')}
          placeholder={t('create.event.costAmountPlaceholder')}
          required
          money
        />
      )}
      <View>
        <FieldRow>
          <Input
            {...field('maxCapacity')}
            label={[t('create.event.maxCapLabel'), room].filter(Boolean).join(' ')}
            placeholder={String(places ?? '—')}
            keyboardType="number-pad"
          />
          <Input
            {...field('minCapacity')}
            label={t('create.event.minCapLabel')}
            placeholder="0"
            keyboardType="number-pad"
          />
        </FieldRow>
        {isAdmin && !!n && <Text style={styles.hint}>{t('create.event.maxCapAdminHint')}</Text>}
      </View>
      <Input
        {...field('registrationCutoffHours')}
        label={t('create.event.cutoffLabel')}
        placeholder="0"
        keyboardType="number-pad"
      />
      <Input
        {...field('ownUnitParticipants')}
        label={t('create.event.ownParticipantsLabel')}
        placeholder="1"
        required
        keyboardType="number-pad"
      />
      <SwitchRow
        {...field('registrantsPublic')}
        label={t('create.event.rosterLabel')}
        help={t(values.registrantsPublic ? 'create.event.rosterPublicHint' : 'create.event.rosterPrivateHint')}
      />
      <Divider />
      <EventPresentationFields
        spaceImageUrl={space.imageUrl ?? undefined}
        spaceIcon={space.icon ?? undefined}
        cover={cover.value}
        onCover={cover.onChange}
        style={style.value}
        onStyle={style.onChange}
        scriptTitle={script.value}
        onScriptTitle={script.onChange}
        notes={notes.value}
        onNotes={notes.onChange}
        disabled={form.busy}
      />
    </Fields>
  );
}

const styles = StyleSheet.create({
  hint: { ...TEXTS.small, marginTop: SPACING.sm },
});
