import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View, type ScrollViewInstance } from 'react-native';
import { authAPI } from '../../api/auth';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import type { AsyncDataError } from '../../kit/asyncDataError';
import { Button } from '../../kit/Button';
import { FormAlert } from '../../kit/FormAlert';
import { Input } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { getSubmitErrorMessage, isValidEmail, validatePassword } from './accountForm';
import { FIELDS } from './fields';
import { SignedOutScreen } from './SignedOutScreen';
import { useFields } from './useFields';

const EMPTY = { code: '', next: '', confirm: '' };

/** First the e-mail, to which the server sends a code; then the code with the new password. */
export default function ForgotPasswordScreen({ navigation }: ScreenProps<'ForgotPassword'>) {
  const { t } = useTranslation('auth');
  const [codeSent, setCodeSent] = useState(false);
  const failure = ({ cause }: AsyncDataError) => getSubmitErrorMessage(cause, t, t('common:tryAgain'));

  const send = useAction((address: string) => authAPI.forgotPassword(address), {
    show: 'inline',
    failure,
    success: t('forgot.sentTitle'),
    done: () => setCodeSent(true),
  });
  const reset = useAction(
    (address: string, code: string, password: string) => authAPI.resetPassword(address, code, password),
    { show: 'inline', failure, success: t('forgot.doneBody'), whenInFront: () => goToLogin() },
  );
  const busy = send.busy || reset.busy;
  const error = send.error ?? reset.error;
  const screen = useRef<ScrollViewInstance>(null);
  useEffect(() => {
    if (error) screen.current?.scrollToEnd({ animated: true }); // on a small phone it stands below what is in sight
  }, [error]);
  const clearMessage = () => {
    send.clear();
    reset.clear();
  };
  const form = useFields(
    { email: '', ...EMPTY },
    { clean: { code: (value) => value.replace(/\D/g, '') }, onEdit: clearMessage },
  );
  const email = form.values.email.trim().toLowerCase();

  // Back to the sign-in that led here, which may still hold the units somebody is about to join.
  const goToLogin = () => navigation.popTo('Login', email ? { prefillEmail: email } : undefined, { merge: true });

  const requestCode = () => {
    if (busy) return;
    const wrong = !email ? t('forgot.emailRequired') : isValidEmail(email) ? '' : t('fieldErrors.emailInvalid');
    clearMessage();
    if (form.accept({ email: wrong })) void send.run(email);
    else setCodeSent(false);
  };
  const changePassword = () => {
    if (busy) return;
    const { code, next, confirm } = form.values;
    const { password, confirm: repetition } = validatePassword(next, confirm, t);
    const codeError = /^\d{6}$/.test(code) ? '' : t('fieldErrors.code');
    clearMessage();
    if (form.accept({ code: codeError, next: password, confirm: repetition })) void reset.run(email, code, next);
  };
  const changeEmail = () => {
    form.setValues((all) => ({ ...all, ...EMPTY }));
    form.setErrors({});
    clearMessage();
    setCodeSent(false);
  };

  return (
    <SignedOutScreen
      ref={screen}
      title={t('forgot.title')}
      footer={
        <Button
          title={codeSent ? t('forgot.reset') : t('forgot.sendCode')}
          size="large"
          fullWidth
          loading={busy}
          onPress={codeSent ? changePassword : requestCode}
          testID="forgot-submit"
        />
      }
    >
      <Text style={styles.hint}>{codeSent ? t('forgot.codeStep', { email }) : t('forgot.emailStep')}</Text>
      {codeSent ? (
        <>
          <CodeFields form={form} busy={busy} onSubmit={changePassword} />
          <View style={styles.row}>
            <Button title={t('forgot.resend')} variant="text" disabled={busy} onPress={requestCode} />
            <Button title={t('forgot.changeEmail')} variant="text" disabled={busy} onPress={changeEmail} />
          </View>
        </>
      ) : (
        <Input
          {...FIELDS.username}
          {...form.field('email', requestCode)}
          label={t('forgot.emailLabel')}
          placeholder={t('login.emailPlaceholder')}
          autoFocus
          disabled={busy}
          returnKeyType="send"
          testID="forgot-email"
        />
      )}
      <FormAlert message={error} testID="forgot-error" />
      <Button title={t('forgot.backToLogin')} variant="ghost" disabled={busy} onPress={goToLogin} />
    </SignedOutScreen>
  );
}

interface CodeProps {
  form: ReturnType<typeof useFields<'email' | keyof typeof EMPTY>>;
  busy: boolean;
  onSubmit: () => void;
}

function CodeFields({ form, busy, onSubmit }: CodeProps) {
  const { t } = useTranslation('auth');
  return (
    <>
      <Input
        {...form.field('code', 'next')}
        label={t('forgot.codeLabel')}
        placeholder="000000"
        keyboardType="number-pad"
        maxLength={6}
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        disabled={busy}
        style={styles.code}
        testID="forgot-code"
      />
      <Input
        {...FIELDS.newPassword}
        {...form.field('next', 'confirm')}
        label={t('forgot.newPassword')}
        help={t('passwordHelp')}
        disabled={busy}
        testID="forgot-new"
      />
      <Input
        {...FIELDS.newPassword}
        {...form.field('confirm', onSubmit)}
        label={t('forgot.confirm')}
        disabled={busy}
        returnKeyType="go"
        testID="forgot-confirm"
      />
    </>
  );
}

const styles = StyleSheet.create({
  hint: { ...TYPOGRAPHY.body, color: COLORS.textSecondary, marginBottom: SPACING.xl },
  code: { fontFamily: FONTS.semiBold, fontSize: 24, letterSpacing: 8, textAlign: 'center' },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', marginBottom: SPACING.md },
});
