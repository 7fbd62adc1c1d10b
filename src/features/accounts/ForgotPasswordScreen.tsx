/*
 * Sets a new password for somebody who is signed out, in two steps on one screen. Each step has
 * its own form, and `codeSent` chooses which one is shown and which one the main button submits.
 * The first form lives on during the second step: its e-mail names the account for the reset, and
 * it sends the code again on demand. Their errors share one alert. A successful reset starts over
 * at the sign-in, with the e-mail passed along.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { authAPI } from '@/api/auth';
import { FONTS, TEXTS } from '@/config/theme';
import { onlyDigits } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { isValidEmail } from '@/kit/fields/email';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormAlert } from '@/kit/forms/FormAlert';
import { useForm } from '@/kit/forms/useForm';
import type { AsyncDataError } from '@/kit/loading/asyncDataError';
import type { ScreenProps } from '@/kit/routing/screens';
import { emailOf, getSubmitErrorMessage, validatePassword } from './accountForm';
import { SignedOutScreen } from './SignedOutScreen';
import { useStartOver } from './useStartOver';

/**
 * Serves as the starting values of the second form, as what `changeEmail` puts back, and as the
 * type of the fields in CodeFields.
 */
const EMPTY = { code: '', next: '', confirm: '' };

/** First the e-mail, to which the server sends a code; then the code with the new password. */
export default function ForgotPasswordScreen({ navigation }: ScreenProps<'ForgotPassword'>) {
  const { t } = useTranslation('auth');
  const startOver = useStartOver();
  const [codeSent, setCodeSent] = useState(false);
  // What both forms have in common; each spreads it and adds its own check and request. `as const`
  // keeps 'inline' a literal type instead of a plain string.
  const inline = {
    leave: false,
    show: 'inline',
    failure: ({ cause }: AsyncDataError) => getSubmitErrorMessage(cause, t, t('common:tryAgain')),
  } as const;

  const request = useForm(
    { email: '' },
    {
      ...inline,
      check: ({ email }) => ({
        email: !email.trim() ? t('forgot.emailRequired') : !isValidEmail(email) && t('fieldErrors.emailInvalid'),
      }),
      send: (values) => authAPI.forgotPassword(emailOf(values)),
      success: t('forgot.sentTitle'),
      // Runs after a repeated sending too, when the flag is already true and nothing changes.
      done: () => setCodeSent(true),
    },
  );
  // Passed through `emailOf` just as in `send`, so the hint, the reset and the sign-in use the
  // very address that the code was requested for.
  const email = emailOf(request.values);

  const reset = useForm(EMPTY, {
    ...inline,
    // The code must be exactly six digits: "12345" is stopped here, without a request.
    // `validatePassword` calls its results `password` and `confirm`; the first belongs to the
    // field `next`, and the second is renamed because `confirm` is already the typed value.
    check: ({ code, next, confirm }) => {
      const { password, confirm: repetition } = validatePassword(next, confirm, t);
      return { code: !/^\d{6}$/.test(code) && t('fieldErrors.code'), next: password, confirm: repetition };
    },
    send: ({ code, next }) => authAPI.resetPassword(email, code, next),
    success: t('forgot.doneBody'),
    whenInFront: () => {
      // The last match is the sign-in nearest to this screen. Its parameters are handed on, so
      // that what it was opened with isn't lost. Without such a screen they are undefined, and
      // only the e-mail goes along.
      const below = navigation.getState().routes.filter(({ name }) => name === 'Login');
      startOver(email, below.at(-1)?.params); // a new sign-in: the one below holds the old password
    },
  });
  // One request blocks both forms, so a reset can't be sent while a new code is on its way.
  const busy = request.busy || reset.busy;
  const { clear } = request;
  useEffect(clear, [clear, reset.values]); // typing clears the error of a code that couldn't be sent again

  // Back to the same sign-in: its parameters may hold the units that somebody is about to join.
  const goToLogin = () => navigation.popTo('Login', email ? { prefillEmail: email } : undefined, { merge: true });
  // Clears first, because the alert falls back to `reset.error` when `request` has none: the
  // complaint about the old code would otherwise still stand there once a new one was sent.
  const sendAgain = () => {
    reset.clear();
    request.submit();
  };
  // The code and the passwords were meant for the old address, so they are emptied. The first form
  // keeps its e-mail, which can then be corrected instead of typed again.
  const changeEmail = () => {
    reset.set(EMPTY);
    setCodeSent(false);
  };

  return (
    <SignedOutScreen
      title={t('forgot.title')}
      footer={
        <Button
          title={codeSent ? t('forgot.reset') : t('forgot.sendCode')}
          size="large"
          fullWidth
          loading={busy}
          onPress={codeSent ? reset.submit : request.submit}
          testID="forgot-submit"
        />
      }
    >
      <Text style={styles.hint}>{codeSent ? t('forgot.codeStep', { email }) : t('forgot.emailStep')}</Text>
      {codeSent ? (
        <>
          <CodeFields form={reset} busy={busy} />
          <View style={styles.row}>
            <Button title={t('forgot.resend')} variant="text" disabled={busy} onPress={sendAgain} />
            <Button title={t('forgot.changeEmail')} variant="text" disabled={busy} onPress={changeEmail} />
          </View>
        </>
      ) : (
        <Input
          {...FIELDS.username}
          {...request.field('email')}
          onSubmitEditing={request.submit}
          label={t('forgot.emailLabel')}
          placeholder={t('login.emailPlaceholder')}
          autoFocus
          returnKeyType="send"
          testID="forgot-email"
        />
      )}
      <FormAlert message={request.error ?? reset.error} testID="forgot-error" />
      <Button title={t('forgot.backToLogin')} variant="ghost" disabled={busy} onPress={goToLogin} />
    </SignedOutScreen>
  );
}

interface CodeProps {
  form: ReturnType<typeof useForm<typeof EMPTY, unknown>>;
  /** Also while another code is being sent. */
  busy: boolean;
}

/**
 * Mounted when the second step begins, which is what lets `autoFocus` put the cursor into the code
 * field. The last field's key tests `busy` itself before it submits.
 */
function CodeFields({ form, busy }: CodeProps) {
  const { t } = useTranslation('auth');
  // `disabled` comes after the spread and so has the last word: `busy` also covers the sending of
  // another code, which is the other form's request.
  const field = (name: keyof typeof EMPTY) => ({ ...form.field(name), disabled: busy });
  return (
    <>
      <Input
        {...field('code')}
        label={t('forgot.codeLabel')}
        placeholder="000000"
        clean={(typed) => onlyDigits(typed).slice(0, 6)} // also "443 588", as mails may write it
        autoFocus
        keyboardType="number-pad"
        autoComplete="one-time-code"
        textContentType="oneTimeCode"
        style={styles.code}
        testID="forgot-code"
      />
      <Input
        {...FIELDS.newPassword}
        {...field('next')}
        label={t('forgot.newPassword')}
        help={t('passwordHelp')}
        testID="forgot-new"
      />
      <Input
        {...FIELDS.newPassword}
        {...field('confirm')}
        label={t('forgot.confirm')}
        returnKeyType="go"
        onSubmitEditing={() => void (busy || form.submit())}
        testID="forgot-confirm"
      />
    </>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.quiet,
  code: { fontFamily: FONTS.semiBold, fontSize: 24, letterSpacing: 8, textAlign: 'center' },
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
});
