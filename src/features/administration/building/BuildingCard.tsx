/*
 * Turns a building's record into form values and back, and draws the card that edits them.
 * `buildingFrom` feeds `useBuildingForm`, whose `field`, `dirty` and `busy` drive the inputs and
 * the button of `BuildingCard`. On saving, `buildingFields` shapes the values for the server, and
 * the record that comes back updates the form. The hook is called by the screen rather than by the
 * card, so the screen can weigh this form's state against that of the other card.
 */
import { propertiesAPI, type PropertyFields } from '@/api/properties';
import type { Property } from '@/api/records';
import { SPACING } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { isValidEmail } from '@/kit/fields/email';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { SectionTitle } from '@/kit/SectionHead';
import { REMINDERS, remindersOf } from '@/kit/values/reminders';
import { useAuth } from '@/session/session';

/** The form's values. The limit for visits is a text: an empty one means no limit, while 0 is one. */
export function buildingFrom(property: Partial<Property> | null) {
  // A null record is read as an empty one, so a building that doesn't exist yet still gives a
  // complete set of values.
  const { name = '', address = '', city = '', phone = '', email = '', settings } = property ?? {};
  return {
    name,
    address,
    city,
    phone,
    email,
    visitTimeLimit: String(settings?.visitTimeLimitHours ?? ''),
    reminders: remindersOf({ settings }).map(String),
  };
}
type Form = ReturnType<typeof buildingFrom>;

/**
 * Compares as numbers, because as texts '8' would count as larger than '72'. ['2', '72', '24']
 * gives [72, 24, 2]. `map` makes a new array, so the sort, which works in place, leaves the form's
 * own list alone.
 */
const fromLargest = (reminders: string[]) => reminders.map(Number).sort((a, b) => b - a);

/** Only what the card owns: the server keeps the other settings. */
export function buildingFields({ visitTimeLimit, reminders, ...texts }: Form): PropertyFields {
  // The limit is tested as a text: '' gives null, while '0' is a non-empty string and so gives 0.
  // Base 10 reads '007' as 7.
  return {
    ...trimmed(texts),
    settings: {
      visitTimeLimitHours: visitTimeLimit ? parseInt(visitTimeLimit, 10) : null,
      calendar: { reminderOffsetsHours: fromLargest(reminders) },
    },
  };
}

/** The order in which reminders were chosen is no change. */
const keyOf = ({ reminders, ...others }: Form) => JSON.stringify([others, fromLargest(reminders)]);

/**
 * Holds the building's form. `loaded` may be null, in which case the form starts empty and `save`
 * refuses to send it.
 */
export function useBuildingForm(loaded: Property | null) {
  const { t } = useTranslation('adminUsers');
  const { refreshUser } = useAuth();
  const form = useForm(buildingFrom, {
    record: loaded,
    reread: async () => (await propertiesAPI.getMy()).property,
    // An entry is false when the field is fine, or else the message to show. The building's e-mail
    // may stay empty, but must be valid once something is typed; the phone and the limit aren't
    // checked here.
    check: ({ name, address, city, email }) => ({
      name: !name.trim() && t('building.errors.buildingName'),
      address: !address.trim() && t('building.errors.address'),
      city: !city.trim() && t('building.errors.city'),
      email: !!email.trim() && !isValidEmail(email) && t('building.invalidBuildingEmail'),
    }),
    // Through `keyOf`, choosing '2' and then '24' equals '24' and then '2', so a mere change of
    // order doesn't make the form dirty.
    changed: (now, saved) => keyOf(now) !== keyOf(saved),
    leave: false, // the screen asks about unsaved changes, once for both cards
    // The `!` relies on `save` below, which submits only when the loaded record has an id.
    send: async (values, stored) => (await propertiesAPI.update(stored!._id, buildingFields(values))).property,
    about: ({ name }) => name,
    done: showSaved,
    success: t('building.buildingSavedMessage'),
    show: 'dialog',
    failureTitle: t('building.buildingSaveError'),
    failure: t('building.tryAgain'),
  });
  // A function declaration is hoisted, so the options above can name it although its body needs
  // `form`, which exists only once `useForm` has returned.
  function showSaved(property?: Property): void {
    if (property) form.bringUpToDate(property);
    void refreshUser(); // the session holds the building's name, which the whole app shows
  }
  // With no building there is no id to update, so a message is shown instead of submitting.
  const save = () => {
    if (loaded?._id) form.submit();
    else void showMessage(t('common.error'), t('building.noBuilding'));
  };
  // `save` goes out beside the form's own `submit`. The card has to use `save`, since only that
  // one tests for a building.
  return { ...form, save };
}

interface Props {
  form: ReturnType<typeof useBuildingForm>;
  /** While the other card is saved. */
  locked: boolean;
}

/**
 * The limit passes through `onlyDigits`, which keeps what `parseInt` later reads to digits. The
 * chips carry the hours as texts, as the form does, and the reminder of 0 hours gets a label of
 * its own instead of a count.
 */
export function BuildingCard({ form, locked }: Props) {
  const { t } = useTranslation('adminUsers');
  const { field, save, busy, dirty } = form;
  return (
    <Card variant="elevated" gap={SPACING.lg}>
      <SectionTitle title={t('building.buildingData')} />
      <Input
        {...field('name')}
        label={t('building.buildingNameLabel')}
        placeholder={t('building.buildingNamePlaceholder')}
        required
        autoCapitalize="words"
      />
      <Input
        {...field('address')}
        label={t('building.addressLabel')}
        placeholder={t('building.addressPlaceholder')}
        required
        autoCapitalize="sentences"
        autoComplete="street-address"
        textContentType="fullStreetAddress"
      />
      <Input
        {...field('city')}
        label={t('building.cityLabel')}
        placeholder={t('building.cityPlaceholder')}
        required
        autoCapitalize="words"
      />
      <Input
        {...field('phone')}
        label={t('building.phoneLabel')}
        placeholder={t('building.buildingPhonePlaceholder')}
        keyboardType="phone-pad"
      />
      <Input
        {...FIELDS.email}
        {...field('email')}
        autoComplete="off" // it is the building's, not of whoever types it
        label={t('building.emailLabel')}
        placeholder={t('building.buildingEmailPlaceholder')}
      />
      <Input
        {...field('visitTimeLimit')}
        clean={onlyDigits}
        label={t('building.visitTimeLimitLabel')}
        placeholder={t('building.visitTimeLimitPlaceholder')}
        keyboardType="number-pad"
      />
      <ChoiceChips
        {...field('reminders')}
        multiple
        label={t('building.reminderLabel')}
        options={REMINDERS.map((hours) => ({
          value: String(hours),
          label: hours ? t('building.reminderHours', { count: hours }) : t('building.reminderAtTime'),
        }))}
      />
      <Button title={t('building.saveBuilding')} fullWidth loading={busy} disabled={!dirty || locked} onPress={save} />
    </Card>
  );
}
