import { useState } from 'react';
import { useNavigation } from '@react-navigation/native';
import type { RegistrationBuilding } from '../../api/auth';
import { SPACING } from '../../config/theme';
import { useTranslation } from '../../i18n/text';
import { serverCode } from '../../kit/asyncDataError';
import { Button } from '../../kit/Button';
import { confirm, showMessage } from '../../kit/feedback';
import { Notice } from '../../kit/Notice';
import { PrivacyConsent } from '../../kit/PrivacyConsent';
import { useAction } from '../../kit/useAction';
import { useAuth } from '../../session/session';
import { AccountFields } from './AccountFields';
import { getSubmitErrorMessage } from './accountForm';
import { RegisterFrame } from './RegisterFrame';
import { SectionTitle } from './SignedOutScreen';
import { UnitsField } from './UnitsField';
import { useAccountForm } from './useAccountForm';
import { useStartOver } from './useStartOver';

export function OwnerForm({ building, token }: { building: RegistrationBuilding; token: string }) {
  const { t } = useTranslation('auth');
  const navigation = useNavigation();
  const goToLogin = useStartOver();
  const { signUp } = useAuth();
  const { form, screenRef } = useAccountForm({}, { email: (value) => value.toLowerCase() });
  const [unitIds, setUnitIds] = useState<string[]>([]);
  const email = form.values.email.trim();

  /** Whoever has an account signs in, and asks for the chosen units there. */
  const signInToJoin = async () => {
    if (unitIds.length) {
      return navigation.navigate('Login', { joinToken: token, joinUnitIds: unitIds, prefillEmail: email });
    }
    form.setErrors((errors) => ({ ...errors, units: t('fieldErrors.units') }));
    await showMessage(t('register.selectUnitFirstTitle'), t('register.selectUnitFirst'));
  };
  const offerSignIn = async (reason: string) => {
    const yes = await confirm({
      title: t('register.alreadyAccount'),
      message: `${reason}\n\n${t('register.loginToJoinConfirm')}`,
      confirmText: t('register.loginToJoinShort'),
    });
    if (yes) await signInToJoin();
  };

  const register = useAction(
    () => signUp({ ...form.account(), email, role: 'OWNER', propertyId: building.propertyId, unitIds }),
    {
      show: 'dialog',
      failureTitle: t('register.errorTitle'),
      failure: ({ cause }) => {
        const reason = getSubmitErrorMessage(cause, t, t('register.genericError'));
        if (serverCode(cause) !== 'EMAIL_EXISTS' && !/ya existe/i.test(reason)) return reason;
        void offerSignIn(reason);
        return null;
      },
      // Where the server signs the person in at once, nobody waits for anything: the app is open already.
      done: async (signedIn) => {
        if (!signedIn) await showMessage(t('register.successTitle'), t('register.successMsg'));
      },
      whenInFront: (signedIn) => {
        if (!signedIn) goToLogin(email);
      },
    },
  );
  const submit = () => {
    const ready =
      !register.busy &&
      form.check({ required: ['firstName', 'lastName', 'email', 'phone'], unitCount: unitIds.length });
    if (ready) void register.run();
  };

  return (
    <RegisterFrame
      ref={screenRef}
      subtitle={t('register.subtitleIn', { name: building.name })}
      signIn={t('register.loginToJoin')}
      onSignIn={signInToJoin}
      busy={register.busy}
      footer={
        <Button
          title={t('register.submit')}
          size="large"
          fullWidth
          loading={register.busy}
          onPress={submit}
          testID="register-submit"
        />
      }
    >
      <Notice icon="house" text={t('register.ownerOnlyNote')} style={{ marginBottom: SPACING.xl }} />
      <SectionTitle text={t('register.personalDataSection')} />
      <AccountFields
        form={form}
        texts="register"
        rows={[['firstName', 'lastName'], ['email'], ['phone'], ['password'], ['confirm']]}
        help={{ password: 'passwordHelp' }}
        busy={register.busy}
      />
      <UnitsField
        units={building.units}
        value={unitIds}
        onChange={(ids) => {
          setUnitIds(ids);
          form.forgive('units');
        }}
        label={t('register.unitsLabel')}
        placeholder={t('register.unitsPlaceholder')}
        help={t('register.unitsHelp')}
        error={form.errors.units}
        disabled={register.busy}
        testID="register-units"
      />
      <Notice text={t('register.infoValidation')} style={{ marginBottom: SPACING.xl }} />
      <PrivacyConsent {...form.consent} disabled={register.busy} />
    </RegisterFrame>
  );
}
