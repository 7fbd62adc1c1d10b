import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { authAPI } from '../../api/auth';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import BrandLogo from '../../kit/BrandLogo';
import { Button } from '../../kit/Button';
import { showMessage, toast } from '../../kit/feedback';
import { FormAlert } from '../../kit/FormAlert';
import { FormScreen } from '../../kit/FormScreen';
import { Heading } from '../../kit/Heading';
import { Input } from '../../kit/Input';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { useAuth } from '../../session/session';
import { getSubmitErrorMessage, isValidEmail } from './accountForm';
import { FIELDS } from './fields';
import { Rule } from './SignedOutScreen';
import { useFields } from './useFields';

export default function LoginScreen({ navigation, route }: ScreenProps<'Login'>) {
  const { t } = useTranslation('auth');
  const { signIn } = useAuth();
  const { top } = useSafeAreaInsets();
  const { params } = route;

  /** Whoever came by a building's link and has an account asks for their units here. */
  const join = async () => {
    if (!params?.joinToken || !params.joinUnitIds?.length) return;
    try {
      const { message } = await authAPI.joinByToken(params.joinToken, params.joinUnitIds);
      toast.success(message || t('login.joinedTitle'));
    } catch (error) {
      await showMessage(t('login.joinErrorTitle'), getSubmitErrorMessage(error, t, t('common:tryAgain')));
    }
  };

  const login = useAction((email: string, password: string) => signIn(email, password), {
    show: 'inline',
    failure: ({ cause, status }) => {
      if (status === 401) form.returnTo('password');
      return getSubmitErrorMessage(cause, t, t('login.genericError'));
    },
    done: join,
  });
  const form = useFields(
    { email: params?.prefillEmail ?? '', password: '' },
    { onEdit: login.clear, busy: login.busy },
  );

  const { setValues } = form;
  useEffect(() => {
    const email = params?.prefillEmail;
    if (email) setValues((all) => ({ ...all, email }));
  }, [params, setValues]);

  const submit = () => {
    if (login.busy) return;
    const { email, password } = form.values;
    login.clear();
    const ready = form.accept({
      email: !email.trim() ? t('login.emailRequired') : isValidEmail(email) ? '' : t('fieldErrors.emailInvalid'),
      password: password ? '' : t('login.passwordRequired'),
    });
    if (ready) void login.run(email.trim().toLowerCase(), password);
  };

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

      <Heading style={styles.welcome}>{t('login.welcome')}</Heading>
      <Text style={[styles.quiet, styles.instruction]}>{t('login.instruction')}</Text>

      <Input
        {...FIELDS.username}
        {...form.field('email', 'password')}
        label={t('login.emailLabel')}
        placeholder={t('login.emailPlaceholder')}
        disabled={login.busy}
        testID="login-email"
      />
      <Input
        {...FIELDS.password}
        {...form.field('password', submit)}
        label={t('login.passwordLabel')}
        placeholder={t('login.passwordPlaceholder')}
        disabled={login.busy}
        returnKeyType="go"
        testID="login-password"
      />
      <FormAlert message={login.error} testID="login-error" />
      <Button
        title={t('login.submit')}
        size="large"
        fullWidth
        loading={login.busy}
        onPress={submit}
        testID="login-submit"
      />
      <Button
        title={t('login.forgot')}
        variant="text"
        disabled={login.busy}
        onPress={() => navigation.navigate('ForgotPassword')}
        style={styles.forgot}
      />

      <View style={styles.noAccount}>
        <Text style={styles.quiet}>{t('login.noAccount')}</Text>
        <Button
          title={t('login.register')}
          variant="ghost"
          size="small"
          disabled={login.busy}
          onPress={() => navigation.navigate('Register')}
        />
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, justifyContent: 'center' },
  brand: { alignItems: 'center', marginBottom: SPACING.xxl },
  name: { ...TYPOGRAPHY.h1, color: COLORS.text, marginTop: SPACING.lg },
  quiet: { ...TYPOGRAPHY.body, color: COLORS.textSecondary },
  welcome: TYPOGRAPHY.h3,
  instruction: { marginTop: SPACING.xs, marginBottom: SPACING.xl },
  forgot: { alignSelf: 'center', marginTop: SPACING.sm },
  noAccount: { alignItems: 'center', marginTop: SPACING.xl },
});
