import { StyleSheet, Text } from 'react-native';
import { authAPI } from '../../api/auth';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { serverCode, serverMessage } from '../../kit/asyncDataError';
import { Button } from '../../kit/Button';
import { FormScreen } from '../../kit/FormScreen';
import { Input } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useUnsavedChanges } from '../../kit/useUnsavedChanges';
import { MIN_PASSWORD_LENGTH } from './accountForm';
import { FIELDS } from './fields';
import { useFields } from './useFields';

export default function ChangePasswordScreen({ navigation }: ScreenProps<'ChangePassword'>) {
  const { t } = useTranslation('profile');
  const save = useAction((current: string, next: string) => authAPI.changePassword(current, next), {
    success: t('pw.savedBody'),
    show: 'dialog',
    failureTitle: t('pw.errorTitle'),
    failure: ({ cause }) => {
      if (serverCode(cause) !== 'WRONG_CURRENT_PASSWORD') return serverMessage(cause) ?? t('common:tryAgain');
      form.setErrors({ current: t('pw.errors.wrongCurrent') });
      form.returnTo('current');
      return null;
    },
    then: () => navigation.goBack(),
  });
  const form = useFields({ current: '', next: '', confirm: '' }, { busy: save.busy });
  const { current, next, confirm } = form.values;
  useUnsavedChanges(Boolean(current || next || confirm) && !save.busy);

  const submit = () => {
    if (save.busy) return;
    const ready = form.accept({
      current: current ? '' : t('pw.errors.current'),
      next: !next ? t('pw.errors.new') : next.length < MIN_PASSWORD_LENGTH ? t('pw.tooShort') : '',
      confirm: !confirm ? t('pw.errors.confirm') : next && confirm !== next ? t('pw.mismatch') : '',
    });
    if (ready) void save.run(current, next);
  };

  return (
    <FormScreen
      footer={
        <Button
          title={t('pw.save')}
          size="large"
          fullWidth
          loading={save.busy}
          onPress={submit}
          testID="change-password-save"
        />
      }
    >
      <Text style={styles.hint}>{t('pw.hint')}</Text>
      <Input
        {...FIELDS.password}
        {...form.field('current', 'next')}
        label={t('pw.current')}
        required
        editable={!save.busy}
        testID="change-password-current"
      />
      <Input
        {...FIELDS.newPassword}
        {...form.field('next', 'confirm')}
        label={t('pw.new')}
        help={t('pw.newPlaceholder')}
        required
        editable={!save.busy}
        testID="change-password-new"
      />
      <Input
        {...FIELDS.newPassword}
        {...form.field('confirm', submit)}
        label={t('pw.confirm')}
        required
        editable={!save.busy}
        testID="change-password-confirm"
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.body, color: COLORS.textSecondary, marginBottom: SPACING.xl },
});
