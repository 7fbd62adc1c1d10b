/*
 * Registers an owner for one building, with personal data, chosen units and consent. The form
 * validates, sends the account through the session's signUp, and afterwards either lets the open
 * session take over or tells of the pending approval and leads to the login. Those who already
 * have an account take another way: signInToJoin passes the token, the units and the e-mail to the
 * login screen, which asks for the units after signing in. That way starts from the button in the
 * frame or from a refusal because the e-mail is taken.
 */
import { useNavigation } from '@react-navigation/native';
import type { RegistrationBuilding } from '@/api/auth';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { confirm, showMessage } from '@/kit/feedback';
import { PrivacyConsent } from '@/kit/fields/PrivacyConsent';
import { useForm } from '@/kit/forms/useForm';
import { serverCode } from '@/kit/loading/asyncDataError';
import { Notice } from '@/kit/Notice';
import { useAuth } from '@/session/session';
import { AccountFields } from './AccountFields';
import { accountOf, emailOf, emptyAccount, getSubmitErrorMessage, validateAccount } from './accountForm';
import { RegisterFrame } from './RegisterFrame';
import { SectionTitle } from './SignedOutScreen';
import { UnitsField } from './UnitsField';
import { useStartOver } from './useStartOver';

export function OwnerForm({ building, token }: { building: RegistrationBuilding; token: string }) {
  const { t } = useTranslation('auth');
  const navigation = useNavigation();
  const goToLogin = useStartOver();
  const { signUp } = useAuth();
  const form = useForm(emptyAccount, {
    check: (values) =>
      validateAccount(
        values,
        {
          required: ['firstName', 'lastName', 'email', 'phone'],
          unitCount: values.units.length,
          acceptPrivacy: values.privacy,
        },
        t,
      ),
    send: (values) =>
      signUp({
        ...accountOf(values),
        email: emailOf(values),
        role: 'OWNER',
        propertyId: building.propertyId,
        unitIds: values.units,
      }),
    leave: false,
    show: 'dialog',
    failureTitle: t('register.errorTitle'),
    // An e-mail already in use is recognised by the server's code or, failing that, by the Spanish
    // words "ya existe" in the message. Any other reason is returned as text for the error dialog.
    failure: ({ cause }) => {
      const reason = getSubmitErrorMessage(cause, t, t('register.genericError'));
      if (serverCode(cause) !== 'EMAIL_EXISTS' && !/ya existe/i.test(reason)) return reason;
      // Not awaited, so that the form's failure handling can finish while the question is open.
      // Returning null leaves the reason to that question, which quotes it, instead of showing it
      // twice.
      void offerSignIn(reason);
      return null;
    },
    // If the server signs the person in at once, the app is open already: there is no approval to wait for.
    done: async (signedIn) => {
      if (!signedIn) await showMessage(t('register.successTitle'), t('register.successMsg'));
    },
    // Goes to the login with the e-mail just registered, but only when signUp gave no session;
    // otherwise the person is already inside.
    whenInFront: (signedIn, values) => {
      if (!signedIn) goToLogin(emailOf(values));
    },
  });
  const { field, values, busy } = form;

  /** Whoever has an account signs in, and asks for the chosen units there. */
  async function signInToJoin() {
    // The login screen sends no join request without units, so at least one must be chosen before
    // leaving this form.
    if (values.units.length) {
      return navigation.navigate('Login', {
        joinToken: token,
        joinUnitIds: values.units,
        prefillEmail: emailOf(values),
      });
    }
    // Marks the units field as well as showing the message, so the place to correct remains
    // visible after the message is closed.
    form.refuse({ units: t('fieldErrors.units') });
    await showMessage(t('register.selectUnitFirstTitle'), t('register.selectUnitFirst'));
  }
  // Resolves without doing anything when the person declines, which leaves the form as it was
  // filled in.
  async function offerSignIn(reason: string) {
    const yes = await confirm({
      title: t('register.alreadyAccount'),
      message: `${reason}\n\n${t('register.loginToJoinConfirm')}`,
      confirmText: t('register.loginToJoinShort'),
    });
    if (yes) await signInToJoin();
  }

  return (
    <RegisterFrame
      subtitle={t('register.subtitleIn', { name: building.name })}
      signIn={t('register.loginToJoin')}
      onSignIn={signInToJoin}
      busy={busy}
      footer={
        <Button
          title={t('register.submit')}
          size="large"
          fullWidth
          loading={busy}
          onPress={form.submit}
          testID="register-submit"
        />
      }
    >
      <Notice icon="house" text={t('register.ownerOnlyNote')} />
      <SectionTitle text={t('register.personalDataSection')} />
      <AccountFields
        form={form}
        texts="register"
        rows={[['firstName', 'lastName'], ['email'], ['phone'], ['password'], ['confirm']]}
        help={{ password: 'passwordHelp' }}
      />
      <UnitsField
        {...field('units')}
        units={building.units}
        label={t('register.unitsLabel')}
        placeholder={t('register.unitsPlaceholder')}
        help={t('register.unitsHelp')}
        testID="register-units"
      />
      <Notice text={t('register.infoValidation')} />
      <PrivacyConsent {...field('privacy')} />
    </RegisterFrame>
  );
}
