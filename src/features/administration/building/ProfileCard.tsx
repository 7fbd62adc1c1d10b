/*
 * Edits the signed-in administrator's name and contact data. `formOf` turns the user into plain
 * texts, `useProfileForm` checks, trims and sends them, and `ProfileCard` draws the inputs from
 * the form it is given. After a save the form is filled with the texts that were sent.
 */
import { authAPI } from '@/api/auth';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { isValidEmail } from '@/kit/fields/email';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { SectionTitle } from '@/kit/SectionHead';
import { useAuth } from '@/session/session';

/**
 * Missing data becomes '', so that the inputs and `trim` always get a string.
 */
const formOf = ({ firstName, lastName, phone, email }: User) => ({
  firstName: firstName ?? '',
  lastName: lastName ?? '',
  phone: phone ?? '',
  email: email ?? '',
});

/** The administrator's own name and contact data. */
export function useProfileForm(user: User) {
  const { t } = useTranslation('adminUsers');
  const { readUser } = useAuth();
  const form = useForm(formOf, {
    record: user,
    reread: readUser,
    // Unlike the building's, this e-mail is checked even when it is empty. The phone has no check.
    check: ({ firstName, lastName, email }) => ({
      firstName: !firstName.trim() && t('building.errors.firstName'),
      lastName: !lastName.trim() && t('building.errors.lastName'),
      email: !isValidEmail(email) && t('building.invalidEmailMessage'),
    }),
    // `formOf` sets the keys in a fixed order, so equal values give equal JSON. Blanks count: 'Ana
    // ' differs from 'Ana' until it is saved.
    changed: (now, saved) => JSON.stringify(now) !== JSON.stringify(saved),
    leave: false, // the screen asks about unsaved changes, once for both cards
    send: (values) => authAPI.updateProfile(trimmed(values)),
    about: fullNameOf,
    // The answer is ignored and the sent texts are trimmed once more, so the form ends up with
    // what the server got: ' Ana ' is shown as 'Ana'.
    done: (_, sent) => showSaved(trimmed(sent)),
    success: t('building.profileSavedMessage'),
    show: 'dialog',
    failureTitle: t('building.profileSaveError'),
    // Status 409 gives an object keyed by field, which ties the message to the e-mail. Other
    // failures use `said`, or a general text when there is none.
    failure: ({ status, said }) =>
      status === 409 ? { email: t('building.emailInUseMessage') } : (said ?? t('building.tryAgain')),
  });
  // Hoisted, so the options above can refer to it before `form` is assigned.
  function showSaved(sent: ReturnType<typeof formOf>): void {
    form.fill(sent);
  }
  return form;
}

interface Props {
  form: ReturnType<typeof useProfileForm>;
  /** While the other card is saved. */
  locked: boolean;
}

/**
 * The order of the spreads matters, as later props win: first the shared settings from `FIELDS`,
 * then the form's state, then what is set here. That is how the e-mail, the last input, gets a
 * "done" key that submits.
 */
export function ProfileCard({ form, locked }: Props) {
  const { t } = useTranslation('adminUsers');
  const { field, submit, busy, dirty } = form;
  return (
    <Card variant="elevated" gap={SPACING.lg}>
      <SectionTitle title={t('building.myData')} />
      <Input
        {...FIELDS.firstName}
        {...field('firstName')}
        label={t('building.firstNameLabel')}
        placeholder={t('building.firstNamePlaceholder')}
        required
      />
      <Input
        {...FIELDS.lastName}
        {...field('lastName')}
        label={t('building.lastNameLabel')}
        placeholder={t('building.lastNamePlaceholder')}
        required
      />
      <Input
        {...FIELDS.phone}
        {...field('phone')}
        label={t('building.phoneLabel')}
        placeholder={t('building.phonePlaceholder')}
      />
      <Input
        {...FIELDS.email}
        {...field('email')}
        onSubmitEditing={submit}
        returnKeyType="done"
        label={t('building.emailLabel')}
        placeholder={t('building.emailPlaceholder')}
        required
      />
      <Button title={t('building.saveMyData')} fullWidth loading={busy} disabled={!dirty || locked} onPress={submit} />
    </Card>
  );
}
