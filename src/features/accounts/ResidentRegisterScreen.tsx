/*
 * Lets somebody register as a resident of the unit that their link belongs to. The token from the
 * route goes to LinkScreen, which looks it up through residentsAPI.getInviteLink and hands the
 * unit and token to the form below. The form is checked by validateAccount, sent together with the
 * token, and ends at the sign-in with the e-mail filled in. An address that already has an account
 * takes a side path to the same place, by way of a question.
 */
import { residentsAPI, type LinkedUnit } from '@/api/residents';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { confirm } from '@/kit/feedback';
import { PrivacyConsent } from '@/kit/fields/PrivacyConsent';
import { useForm } from '@/kit/forms/useForm';
import { serverCode } from '@/kit/loading/asyncDataError';
import type { ScreenProps } from '@/kit/routing/screens';
import { AccountFields } from './AccountFields';
import { accountOf, emailOf, emptyAccount, getSubmitErrorMessage, validateAccount } from './accountForm';
import { LinkScreen } from './LinkScreen';
import { SectionTitle, SignedOutScreen } from './SignedOutScreen';
import { UnitCard } from './UnitCard';
import { useStartOver } from './useStartOver';

/** Whoever got a unit's link makes an account there. */
export default function ResidentRegisterScreen({ route }: ScreenProps<'ResidentRegister'>) {
  const { t } = useTranslation('auth');
  return (
    <LinkScreen
      token={route.params?.token}
      look={residentsAPI.getInviteLink}
      title={t('residentRegister.title')}
      missing={t('residentRegister.errorNoToken')}
      refused={t('residentRegister.errorInvalid')}
    >
      {(unit, token) => <RegistrationForm unit={unit} token={token} />}
    </LinkScreen>
  );
}

interface FormProps {
  unit: LinkedUnit;
  token: string;
}

function RegistrationForm({ unit, token }: FormProps) {
  const { t } = useTranslation('auth');
  // Success, an existing account and the button at the bottom all leave through this one function,
  // so that the e-mail typed here goes along to the sign-in.
  const goToLogin = useStartOver();
  const form = useForm(emptyAccount, {
    // The state of the checkbox is passed as a rule: false gives an error under `privacy`. This
    // has to stay, since accountOf sends `acceptPrivacy: true` whatever the form holds.
    check: (values) =>
      validateAccount(
        values,
        { required: ['firstName', 'lastName', 'phone', 'email'], acceptPrivacy: values.privacy },
        t,
      ),
    send: (values) => residentsAPI.registerByInviteLink(token, { ...accountOf(values), email: emailOf(values) }),
    leave: false,
    success: ({ message }) => message || t('residentRegister.successMsg'),
    show: 'dialog',
    failureTitle: t('residentRegister.errorTitle'),
    // EMAIL_EXISTS is answered with a question rather than a plain failure. The message is shown
    // inside that question, so null is returned in its place.
    failure: ({ cause }, values) => {
      const message = getSubmitErrorMessage(cause, t, t('residentRegister.errorGeneric'));
      if (serverCode(cause) !== 'EMAIL_EXISTS') return message;
      void offerSignIn(message, emailOf(values));
      return null;
    },
    // The address in the server's answer comes first; the typed one, trimmed and in lower case,
    // fills in when the answer has none.
    whenInFront: (answer, values) => goToLogin(answer.email || emailOf(values)),
  });
  const { busy, submit } = form;

  // Declining leaves the person on the form. Agreeing goes to the sign-in with the address that
  // was refused here.
  const offerSignIn = async (message: string, email: string) => {
    const yes = await confirm({ title: t('register.alreadyAccount'), message, confirmText: t('goLogin') });
    if (yes) goToLogin(email);
  };

  return (
    <SignedOutScreen
      title={t('residentRegister.title')}
      footer={
        <Button
          title={t('residentRegister.submit')}
          accessibilityLabel={busy ? t('activate.submitting') : undefined}
          size="large"
          fullWidth
          loading={busy}
          onPress={submit}
          testID="resident-register-submit"
        />
      }
    >
      <UnitCard unit={unit} />
      <SectionTitle text={t('residentRegister.yourData')} />
      <AccountFields
        form={form}
        texts="activate"
        rows={[['firstName', 'lastName'], ['phone'], ['email'], ['password'], ['confirm']]}
        help={{ password: 'passwordHelp' }}
        onSubmit={submit}
      />
      <PrivacyConsent {...form.field('privacy')} />
      <Button
        title={t('residentRegister.haveAccount')}
        variant="ghost"
        disabled={busy}
        onPress={() => goToLogin(emailOf(form.values))}
      />
    </SignedOutScreen>
  );
}
