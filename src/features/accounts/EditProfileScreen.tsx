import { authAPI } from '../../api/auth';
import { COLORS } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { Button } from '../../kit/Button';
import { FormScreen } from '../../kit/FormScreen';
import { Input } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useUnsavedChanges } from '../../kit/useUnsavedChanges';
import { useAuth } from '../../session/session';
import { FIELDS } from './fields';
import { PhotoField, usePhoto } from './PhotoField';
import { useFields } from './useFields';

/** Names and phone, saved together. The photo is saved by itself, at once. */
export default function EditProfileScreen({ navigation }: ScreenProps<'EditProfile'>) {
  const { t } = useTranslation('profile');
  const { user, refreshUser } = useAuth();
  const saved = { firstName: user?.firstName ?? '', lastName: user?.lastName ?? '', phone: user?.phone ?? '' };
  const form = useFields(saved);
  const { firstName, lastName, phone } = form.values;
  const photo = usePhoto();

  const save = useAction(
    () => authAPI.updateProfile({ firstName: firstName.trim(), lastName: lastName.trim(), phone: phone.trim() }),
    {
      success: t('edit.savedBody'),
      show: 'dialog',
      failureTitle: t('edit.saveErrorTitle'),
      failure: t('common:tryAgain'),
      done: refreshUser,
      whenInFront: () => navigation.goBack(),
    },
  );
  const changed = firstName !== saved.firstName || lastName !== saved.lastName || phone !== saved.phone;
  useUnsavedChanges(changed && !save.busy);

  const submit = () => {
    if (save.busy || photo.busy) return;
    const ready = form.accept({
      firstName: firstName.trim() ? '' : t('edit.errors.firstName'),
      lastName: lastName.trim() ? '' : t('edit.errors.lastName'),
      phone: phone.trim() ? '' : t('edit.errors.phone'),
    });
    if (ready) void save.run();
  };

  return (
    <FormScreen
      footer={
        <Button
          title={t('edit.save')}
          size="large"
          fullWidth
          loading={save.busy}
          disabled={photo.busy}
          onPress={submit}
          testID="edit-profile-save"
        />
      }
    >
      <PhotoField photo={photo} />
      <Input
        {...FIELDS.firstName}
        {...form.field('firstName', 'lastName')}
        label={t('edit.firstName')}
        required
        disabled={save.busy}
        testID="edit-profile-first-name"
      />
      <Input
        {...FIELDS.lastName}
        {...form.field('lastName', 'phone')}
        label={t('edit.lastName')}
        required
        disabled={save.busy}
        testID="edit-profile-last-name"
      />
      <Input
        {...FIELDS.phone}
        {...form.field('phone', submit)}
        label={t('edit.phone')}
        required
        disabled={save.busy}
        testID="edit-profile-phone"
      />
      <Input
        label={t('edit.email')}
        value={user?.email ?? ''}
        help={t('edit.emailReadonly')}
        disabled
        style={{ color: COLORS.textSecondary }}
      />
    </FormScreen>
  );
}
