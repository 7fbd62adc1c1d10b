import { useState } from 'react';
import type { ScrollViewInstance } from 'react-native';
import { useTranslation } from '../../i18n/text';
import { emptyAccount, hasErrors, validateAccount, type AccountValues } from './accountForm';
import { useFields } from './useFields';

type Rules = Omit<Parameters<typeof validateAccount>[1], 'acceptPrivacy'>;
type Clean = Partial<Record<keyof AccountValues, (value: string) => string>>;

/** The form of everybody who makes an account: who they are, a password, and their consent. */
export function useAccountForm(known: Partial<AccountValues> = {}, clean?: Clean) {
  const { t } = useTranslation('auth');
  const [screen, setScreen] = useState<ScrollViewInstance | null>(null);
  const [accepted, setAccepted] = useState(false);
  const fields = useFields<keyof AccountValues, 'units' | 'privacy'>({ ...emptyAccount, ...known }, { clean });
  const { values, errors, forgive } = fields;

  const form = {
    ...fields,
    /** Shows what is wrong, and brings it into sight. True when nothing is. */
    check(rules: Rules): boolean {
      const found = validateAccount(values, { ...rules, acceptPrivacy: accepted }, t);
      const ready = fields.accept(found);
      const onlyAtTheEnd = !ready && !hasErrors({ ...found, units: '', privacy: '' });
      if (onlyAtTheEnd) screen?.scrollToEnd({ animated: true });
      return ready;
    },
    consent: {
      value: accepted,
      error: errors.privacy,
      onChange: (next: boolean) => {
        setAccepted(next);
        forgive('privacy');
      },
    },
    /** What every sign-up sends. */
    account: () => ({
      firstName: values.firstName.trim(),
      lastName: values.lastName.trim(),
      phone: values.phone.trim(),
      password: values.password,
      acceptPrivacy: true as const,
    }),
  };
  /** `screenRef` is for the screen that holds the form. */
  return { form, screenRef: setScreen };
}

export type AccountForm = ReturnType<typeof useAccountForm>['form'];
