/*
 * Edits the signed-in person's own data. The form starts from the user that the session holds, and
 * after saving the session is refreshed, so that whatever reads the user from it sees the new
 * names. The photo has its own state and request; the two meet only in `photo.busy`, which holds
 * back saving.
 */
import { authAPI } from '@/api/auth';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { PhotoField, usePhoto } from './PhotoField';

/** Names and phone, saved together. The photo is saved by itself, at once. */
export default function EditProfileScreen({ navigation }: ScreenProps<'EditProfile'>) {
  const { t } = useTranslation('profile');
  const { user, readUser, refreshUser } = useAuth();
  const photo = usePhoto();
  // The values are given as a function of the stored user, so that they can be worked out for the
  // session's `user` as well as for one that `readUser` brings. Without a user they are empty. The
  // e-mail is missing here on purpose: it is only shown, read from `user`, and never sent by this
  // form.
  const { field, busy, submit } = useForm(
    (stored: User | null) => ({
      firstName: stored?.firstName ?? '',
      lastName: stored?.lastName ?? '',
      phone: stored?.phone ?? '',
    }),
    {
      record: user,
      reread: readUser,
      // Blanks alone count as missing: "  " is refused like "". The phone number's form isn't
      // checked here.
      check: ({ firstName, lastName, phone }) => ({
        firstName: !firstName.trim() && t('edit.errors.firstName'),
        lastName: !lastName.trim() && t('edit.errors.lastName'),
        phone: !phone.trim() && t('edit.errors.phone'),
      }),
      // Sends what the check looked at, without the outer blanks: " Ana " is stored as "Ana".
      send: (values) => authAPI.updateProfile(trimmed(values)),
      about: fullNameOf,
      success: t('edit.savedBody'),
      show: 'dialog',
      failureTitle: t('edit.saveErrorTitle'),
      failure: t('common:tryAgain'),
      done: refreshUser,
      whenInFront: () => navigation.goBack(),
    },
  );
  // The button is disabled while the photo is busy, but the keyboard's key in the phone field
  // calls this too, so the test is needed here as well.
  const save = () => {
    if (!photo.busy) submit();
  };

  return (
    <FormScreen
      footer={
        <Button
          title={t('edit.save')}
          size="large"
          fullWidth
          loading={busy}
          disabled={photo.busy}
          onPress={save}
          testID="edit-profile-save"
        />
      }
    >
      <PhotoField photo={photo} />
      <Input
        {...FIELDS.firstName}
        {...field('firstName')}
        label={t('edit.firstName')}
        required
        testID="edit-profile-first-name"
      />
      <Input
        {...FIELDS.lastName}
        {...field('lastName')}
        label={t('edit.lastName')}
        required
        testID="edit-profile-last-name"
      />
      <Input
        {...FIELDS.phone}
        {...field('phone')}
        onSubmitEditing={save}
        label={t('edit.phone')}
        required
        testID="edit-profile-phone"
      />
      <Input label={t('edit.email')} value={user?.email ?? ''} help={t('edit.emailReadonly')} disabled />
    </FormScreen>
  );
}
