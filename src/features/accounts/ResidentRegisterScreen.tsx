import { residentsAPI, type LinkedUnit } from '../../api/residents';
import { useTranslation } from '../../i18n/text';
import { serverCode } from '../../kit/asyncDataError';
import { Button } from '../../kit/Button';
import { confirm } from '../../kit/feedback';
import { PrivacyConsent } from '../../kit/PrivacyConsent';
import type { ScreenProps } from '../../kit/screens';
import { useAction } from '../../kit/useAction';
import { AccountFields } from './AccountFields';
import { getSubmitErrorMessage } from './accountForm';
import { LinkScreen } from './LinkScreen';
import { SectionTitle, SignedOutScreen } from './SignedOutScreen';
import { UnitCard } from './UnitCard';
import { useAccountForm } from './useAccountForm';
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
  const goToLogin = useStartOver();
  const { form, screenRef } = useAccountForm();
  const email = form.values.email.trim().toLowerCase();

  const offerSignIn = async (message: string) => {
    const yes = await confirm({ title: t('register.alreadyAccount'), message, confirmText: t('goLogin') });
    if (yes) goToLogin(email);
  };
  const register = useAction(() => residentsAPI.registerByInviteLink(token, { ...form.account(), email }), {
    success: ({ message }) => message || t('residentRegister.successMsg'),
    show: 'dialog',
    failureTitle: t('residentRegister.errorTitle'),
    failure: ({ cause }) => {
      const message = getSubmitErrorMessage(cause, t, t('residentRegister.errorGeneric'));
      if (serverCode(cause) !== 'EMAIL_EXISTS') return message;
      void offerSignIn(message);
      return null;
    },
    whenInFront: (answer) => goToLogin(answer.email || email),
  });
  const submit = () => {
    const ready = !register.busy && form.check({ required: ['firstName', 'lastName', 'phone', 'email'] });
    if (ready) void register.run();
  };

  return (
    <SignedOutScreen
      ref={screenRef}
      title={t('residentRegister.title')}
      footer={
        <Button
          title={t('residentRegister.submit')}
          accessibilityLabel={register.busy ? t('activate.submitting') : undefined}
          size="large"
          fullWidth
          loading={register.busy}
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
        busy={register.busy}
        onSubmit={submit}
      />
      <PrivacyConsent {...form.consent} disabled={register.busy} />
      <Button
        title={t('residentRegister.haveAccount')}
        variant="ghost"
        disabled={register.busy}
        onPress={() => goToLogin(email)}
      />
    </SignedOutScreen>
  );
}
