/*
 * Looks up the token from the link, then lets the person complete and send their data. LinkScreen
 * does the lookup and hands what it found to ActivationForm, which takes its starting values from
 * it. The token goes along again when the form is sent. Success, the button under the form and the
 * offer after a lost answer all end in `goToLogin`, with the best known e-mail to sign in with.
 */
import { residentsAPI, type Activation } from '@/api/residents';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { confirm } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { PrivacyConsent } from '@/kit/fields/PrivacyConsent';
import { useForm } from '@/kit/forms/useForm';
import { isRefusal } from '@/kit/loading/asyncDataError';
import type { ScreenProps } from '@/kit/routing/screens';
import { AccountFields } from './AccountFields';
import { accountOf, emptyAccount, getSubmitErrorMessage, validateAccount } from './accountForm';
import { LinkScreen } from './LinkScreen';
import { SectionTitle, SignedOutScreen } from './SignedOutScreen';
import { UnitCard } from './UnitCard';
import { useStartOver } from './useStartOver';

/** Completes the account that an owner prepared for somebody of their unit. */
export default function ActivateAccountScreen({ route }: ScreenProps<'Activate'>) {
  const { t } = useTranslation('auth');
  return (
    <LinkScreen
      token={route.params?.token}
      look={residentsAPI.getActivation}
      title={t('activate.title')}
      missing={t('activate.errorNoToken')}
      refused={t('activate.errorInvalid')}
    >
      {(activation, token) => <ActivationForm activation={activation} token={token} />}
    </LinkScreen>
  );
}

interface FormProps {
  activation: Activation;
  token: string;
}

/**
 * A component of its own, because `useForm` needs its starting values at the first render, and the
 * activation is there only after the lookup.
 */
function ActivationForm({ activation, token }: FormProps) {
  const { t } = useTranslation('auth');
  const goToLogin = useStartOver();
  // Decides between two variants. If true, the e-mail is an editable first field, filled with the
  // known address, and is checked and sent. If false, it is shown in a disabled input, and the
  // form's own `email` stays empty.
  const { emailRequired } = activation;
  const email = activation.email ?? '';
  const form = useForm(
    {
      ...emptyAccount,
      firstName: activation.firstName ?? '',
      lastName: activation.lastName ?? '',
      phone: activation.phone ?? '',
      // An address that the owner gave isn't checked: the person couldn't correct it here.
      email: emailRequired ? email : '',
    },
    {
      // The e-mail is demanded only where it is asked. Otherwise its value is '', and demanding it
      // would stop the form with an error at a field that isn't there.
      check: (values) => {
        const asked = emailRequired ? (['email'] as const) : [];
        const required = [...asked, 'firstName' as const, 'lastName' as const, 'phone' as const];
        return validateAccount(values, { required, acceptPrivacy: values.privacy }, t);
      },
      // Without `emailRequired` the form's `email` is only a blank, so it isn't added here;
      // spreading `null` adds nothing.
      send: (values) =>
        residentsAPI.completeActivation(token, {
          ...accountOf(values),
          ...(emailRequired ? { email: values.email.trim() } : null),
        }),
      leave: false,
      success: ({ message }) => message || t('activate.successMsg'),
      show: 'dialog',
      failureTitle: t('activate.errorTitle'),
      failure: (error, values) => {
        // An earlier try may have used up the link, though its answer got lost. (400 means that the form is wrong.)
        const isUsed = error.maybeDone && isRefusal(error) && error.status !== 400;
        // A 400 still shows its message, even after an uncertain try, since the person can correct
        // the form. For a link that seems used up, `offerLogin` asks its own question, and `null`
        // leaves no message to show beside it.
        if (!isUsed) return getSubmitErrorMessage(error.cause, t, t('activate.errorGeneric'));
        // `offerLogin` is declared further down; that works because this runs after a press, when
        // the render is long over. An empty typed e-mail falls back to the one in the activation.
        void offerLogin(values.email.trim() || email);
        return null;
      },
      // The server's address comes first, as the account was saved with it, then the typed one,
      // then that of the activation. `||` also skips empty strings.
      whenInFront: (answer, values) => goToLogin(answer.email || values.email.trim() || email),
    },
  );
  const { busy, submit } = form;

  // Whoever declines stays on the form with what they typed, since the account is only perhaps
  // ready.
  const offerLogin = async (address: string) => {
    const [title, message] = [t('activate.maybeReadyTitle'), t('activate.maybeReady')];
    if (await confirm({ title, message, confirmText: t('goLogin') })) goToLogin(address);
  };

  return (
    <SignedOutScreen
      title={t('activate.title')}
      footer={
        <Button
          title={t('activate.submit')}
          accessibilityLabel={busy ? t('activate.submitting') : undefined}
          size="large"
          fullWidth
          loading={busy}
          onPress={submit}
          testID="activate-submit"
        />
      }
    >
      <UnitCard unit={activation} fixed />
      <SectionTitle text={t('activate.yourData')} />
      {!emailRequired && <Input label={t('activate.emailLabel')} value={email} disabled />}
      <AccountFields
        form={form}
        texts="activate"
        rows={[
          ...(emailRequired ? [['email' as const]] : []),
          ['firstName', 'lastName'],
          ['phone'],
          ['password'],
          ['confirm'],
        ]}
        help={{ email: 'activate.emailNote', password: 'passwordHelp' }}
        onSubmit={submit}
      />
      <PrivacyConsent {...form.field('privacy')} />
      <Button title={t('activate.goLogin')} variant="ghost" disabled={busy} onPress={() => goToLogin(email)} />
    </SignedOutScreen>
  );
}
