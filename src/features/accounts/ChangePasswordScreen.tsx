import { StyleSheet, Text } from 'react-native';
import { authAPI } from '../../api/auth';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { serverCode, serverMessage } from '../../kit/asyncDataError';
import { Button } from '../../kit/Button';
import { FormScreen } from '../../kit/FormScreen';
import { Input, type InputProps } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useUnsavedChanges } from '../../kit/useUnsavedChanges';
import { HelpLine } from './AccountFields';
import { MIN_PASSWORD_LENGTH } from './accountForm';
import { useFields } from './useFields';

export default function ChangePasswordScreen({ navigation }: ScreenProps<'ChangePassword'>) {
  const { t } = useTranslation('profile');
  const form = useFields({ current: '', next: '', confirm: '' });
  const { current, next, confirm } = form.values;

  const save = useAction(() => authAPI.changePassword(current, next), {
    success: t('pw.savedBody'),
    show: 'dialog',
    failureTitle: t('pw.errorTitle'),
    failure: ({ cause }) => {
      if (serverCode(cause) !== 'WRONG_CURRENT_PASSWORD') return serverMessage(cause) ?? t('common:tryAgain');
      form.setErrors({ current: t('pw.errors.wrongCurrent') });
      return null;
    },
    then: () => navigation.goBack(),
  });

  useUnsavedChanges(Boolean(current || next || confirm) && !save.busy);

  const submit = () => {
    if (save.busy) return;
    const ready = form.accept({
      current: current ? '' : t('pw.errors.current'),
      next: !next ? t('pw.errors.new') : next.length < MIN_PASSWORD_LENGTH ? t('pw.tooShort') : '',
      confirm: !confirm ? t('pw.errors.confirm') : next && confirm !== next ? t('pw.mismatch') : '',
    });
    if (ready) void save.run();
  };

  const secret: InputProps = {
    required: true,
    secureTextEntry: true,
    autoCapitalize: 'none',
    autoCorrect: false,
    autoComplete: 'new-password',
    textContentType: 'newPassword',
    editable: !save.busy,
    returnKeyType: 'next',
    submitBehavior: 'submit',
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
        {...secret}
        {...form.field('current')}
        label={t('pw.current')}
        autoComplete="current-password"
        textContentType="password"
        onSubmitEditing={() => form.focus('next')}
        testID="change-password-current"
      />
      <Input
        {...secret}
        {...form.field('next')}
        label={t('pw.new')}
        accessibilityHint={t('pw.newPlaceholder')}
        onSubmitEditing={() => form.focus('confirm')}
        testID="change-password-new"
      />
      {!form.errors.next && <HelpLine text={t('pw.newPlaceholder')} />}
      <Input
        {...secret}
        {...form.field('confirm')}
        label={t('pw.confirm')}
        returnKeyType="done"
        submitBehavior="blurAndSubmit"
        onSubmitEditing={submit}
        testID="change-password-confirm"
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.body, color: COLORS.textSecondary, marginBottom: SPACING.xl },
});
