/*
 * Signs a person in with e-mail and password, and can then ask for the units that came with the
 * route. The form checks both fields, hands the normalised address and the password to the
 * session's signIn, and runs join as its last step. Route parameters feed this at two points:
 * prefillEmail fills the e-mail field at the start and again whenever the parameters change, while
 * joinToken and joinUnitIds are read after signing in. A failed sign-in is shown inside the form,
 * a failed join in a message of its own.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { authAPI } from '@/api/auth';
import { logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import BrandLogo from '@/kit/BrandLogo';
import { Button } from '@/kit/Button';
import { showMessage, toast } from '@/kit/feedback';
import { isValidEmail } from '@/kit/fields/email';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { FormAlert } from '@/kit/forms/FormAlert';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { getSubmitErrorMessage } from './accountForm';
import { Rule } from './SignedOutScreen';

export default function LoginScreen({ navigation, route }: ScreenProps<'Login'>) {
  const { t } = useTranslation('auth');
  const { signIn, whyEnded } = useAuth();
  const { top } = useSafeAreaInsets();
  const { params } = route;

  /** Asks for the units that were chosen on the registration form by somebody who turned out to have an account. */
  const join = async () => {
    // An ordinary sign-in ends here: without a token, or with a missing or empty list of units,
    // there is nothing to ask for.
    if (!params?.joinToken || !params.joinUnitIds?.length) return;
    try {
      const { message } = await authAPI.joinByToken(params.joinToken, params.joinUnitIds);
      toast.success(message || t('login.joinedTitle'));
    } catch (error) {
      // The sign-in has already succeeded by now, so the failure is logged and told but not thrown
      // on; join still resolves and the form does not take it for a failed sign-in.
      logSlip(error);
      await showMessage(t('login.joinErrorTitle'), getSubmitErrorMessage(error, t, t('common:tryAgain')));
    }
  };

  const form = useForm(
    { email: params?.prefillEmail ?? '', password: '' },
    {
      // Each entry is a message or false. The empty test comes first, so a field holding only
      // spaces is reported as required and not as an invalid address. The password is not trimmed:
      // one made of spaces passes.
      check: ({ email, password }) => ({
        email: !email.trim() ? t('login.emailRequired') : !isValidEmail(email) && t('fieldErrors.emailInvalid'),
        password: !password && t('login.passwordRequired'),
      }),
      send: ({ email, password }) => signIn(email.trim().toLowerCase(), password),
      leave: false,
      show: 'inline',
      // This callback uses form, the very constant being declared. That works because it runs only
      // after a submission, when the assignment is long done; calling it while useForm is still
      // running would throw.
      failure: ({ cause, status }) => {
        if (status === 401) form.goTo('password');
        return getSubmitErrorMessage(cause, t, t('login.genericError'));
      },
      done: join,
    },
  );
  // Taken out of form so that the effect below can depend on these two functions and not on the
  // whole form object.
  const { field, fill, clear, busy, submit } = form;

  useEffect(() => {
    if (!params?.prefillEmail) return;
    fill({ email: params.prefillEmail });
    clear(); // an error about the former e-mail no longer applies
  }, [params, fill, clear]);

  return (
    <FormScreen contentContainerStyle={[styles.content, { paddingTop: top + SPACING.xl }]}>
      <View style={styles.brand}>
        <BrandLogo size={96} rounded={20} />
        <Text role="heading" style={styles.name}>
          {t('login.appName')}
        </Text>
        <Text style={styles.quiet}>{t('login.appSubtitle')}</Text>
        <Rule />
      </View>

      <View style={styles.welcome}>
        <Heading>{t('login.welcome')}</Heading>
        <Text style={styles.quiet}>{t('login.instruction')}</Text>
      </View>
      {!!whyEnded && <Notice alert tone="info" text={whyEnded} testID="login-ended" />}

      <Input
        {...FIELDS.username}
        {...field('email')}
        label={t('login.emailLabel')}
        placeholder={t('login.emailPlaceholder')}
        testID="login-email"
      />
      <Input
        {...FIELDS.password}
        {...field('password')}
        onSubmitEditing={submit}
        label={t('login.passwordLabel')}
        placeholder={t('login.passwordPlaceholder')}
        returnKeyType="go"
        testID="login-password"
      />
      <FormAlert message={form.error} testID="login-error" />
      <Button title={t('login.submit')} size="large" fullWidth loading={busy} onPress={submit} testID="login-submit" />
      <Button
        title={t('login.forgot')}
        variant="text"
        disabled={busy}
        onPress={() => navigation.navigate('ForgotPassword')}
      />

      <View style={styles.noAccount}>
        <Text style={styles.quiet}>{t('login.noAccount')}</Text>
        <Button
          title={t('login.register')}
          variant="ghost"
          size="small"
          disabled={busy}
          onPress={() => navigation.navigate('Register')}
        />
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center' },
  brand: { alignItems: 'center', marginBottom: SPACING.lg },
  name: { ...TYPOGRAPHY.h1, color: COLORS.text, marginTop: SPACING.lg },
  quiet: TEXTS.quiet,
  welcome: { gap: SPACING.xs, marginBottom: SPACING.xs },
  noAccount: { alignItems: 'center' },
});
