/*
 * Lets a person replace their password by giving the current one and the new one twice. The form
 * checks the input here and sends only the current and the new password. A success is confirmed in
 * a dialog and leads back. A failure is sorted by what is known of the outcome: an error at the
 * field, a message, or a notice that the change may have happened.
 */
import { StyleSheet, Text } from 'react-native';
import { authAPI } from '@/api/auth';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { isRefusal, serverCode } from '@/kit/loading/asyncDataError';
import type { ScreenProps } from '@/kit/routing/screens';
import { MIN_PASSWORD_LENGTH } from './accountForm';

export default function ChangePasswordScreen({ navigation }: ScreenProps<'ChangePassword'>) {
  const { t } = useTranslation('profile');
  const { field, busy, submit } = useForm(
    { current: '', next: '', confirm: '' },
    {
      // An entry is a text or `false`, and the first broken rule of a field wins. The repetition
      // is compared only if there is a new password: with `next` empty and `confirm` "abc", only
      // the missing password is reported. Nothing is trimmed, so blanks count as part of a
      // password.
      check: ({ current, next, confirm }) => ({
        current: !current && t('pw.errors.current'),
        next: !next ? t('pw.errors.new') : next.length < MIN_PASSWORD_LENGTH && t('pw.tooShort'),
        confirm: !confirm ? t('pw.errors.confirm') : !!next && confirm !== next && t('pw.mismatch'),
      }),
      send: ({ current, next }) => authAPI.changePassword(current, next),
      success: t('pw.savedBody'),
      show: 'dialog',
      failureTitle: t('pw.errorTitle'),
      failure: (error) => {
        const { cause, said, maybeDone } = error;
        // If an earlier try may have got through, the current password may be "wrong" just because
        // it has already been replaced. The text then says so, instead of blaming the typing.
        if (serverCode(cause) === 'WRONG_CURRENT_PASSWORD') {
          return { current: t(maybeDone ? 'pw.errors.maybeChanged' : 'pw.errors.wrongCurrent') };
        }
        // A refusal is a clear answer, so the server's own words are shown if it gave some. What
        // gets past this line has an unknown outcome.
        if (isRefusal(error)) return said ?? t('common:tryAgain');
        void showMessage(t('pw.unsureTitle'), t('pw.unsure')); // or they would go on using the old one
        return null;
      },
      whenInFront: () => navigation.goBack(),
    },
  );

  return (
    <FormScreen
      footer={
        <Button
          title={t('pw.save')}
          size="large"
          fullWidth
          loading={busy}
          onPress={submit}
          testID="change-password-save"
        />
      }
    >
      <Text style={styles.hint}>{t('pw.hint')}</Text>
      <Input
        {...FIELDS.password}
        {...field('current')}
        label={t('pw.current')}
        required
        testID="change-password-current"
      />
      <Input
        {...FIELDS.newPassword}
        {...field('next')}
        label={t('pw.new')}
        help={t('pw.newPlaceholder')}
        required
        testID="change-password-new"
      />
      <Input
        {...FIELDS.newPassword}
        {...field('confirm')}
        onSubmitEditing={submit}
        label={t('pw.confirm')}
        required
        testID="change-password-confirm"
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.quiet,
});
