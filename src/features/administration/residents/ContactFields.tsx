import { text, useTranslation } from '@/i18n/text';
import { isEmailServerError, looksLikeEmail } from '@/kit/fields/email';
import { FieldRow } from '@/kit/fields/Fields';
import { Input, type InputProps } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import type { ActionFailure } from '@/kit/forms/useAction';
import type { FormErrors, FormPart } from '@/kit/forms/useForm';
import { answerOf } from '@/kit/loading/asyncDataError';

interface Contact {
  firstName: string;
  lastName: string;
  phone: string;
  /** Empty if there is none, and where it can't be edited. */
  email: string;
}

export const contactErrors = ({ firstName, lastName, phone, email }: Contact): FormErrors<Contact> => ({
  firstName: !firstName.trim() && text('owner:createResident.firstNameRequired'),
  lastName: !lastName.trim() && text('owner:createResident.lastNameRequired'),
  phone: !phone.trim() && text('owner:createResident.phoneRequired'),
  email: !!email.trim() && !looksLikeEmail(email) && text('owner:createResident.emailInvalid'),
});

/** As it is sent: without the field `email` if there is none. */
export const contactOf = ({ firstName, lastName, phone, email }: Contact) => ({
  firstName: firstName.trim(),
  lastName: lastName.trim(),
  phone: phone.trim(),
  ...(email.trim() && { email: email.trim().toLowerCase() }),
});

/** A refusal because of the e-mail is shown at that field. */
export function whyRefused({ cause, said }: ActionFailure, otherwise: string) {
  const reason = said ?? otherwise;
  return isEmailServerError(answerOf(cause)) ? { email: reason } : reason;
}

interface Props {
  form: FormPart<Contact>;
  /** What the keyboard's key does in the phone's field, if it is the form's last one. */
  onDone?: InputProps['onSubmitEditing'];
}

/** A resident's names and phone. */
export function ContactFields({ form: { field }, onDone }: Props) {
  const { t } = useTranslation('owner');
  return (
    <>
      <FieldRow>
        <Input
          {...FIELDS.firstName}
          {...field('firstName')}
          label={t('createResident.firstName')}
          placeholder={t('createResident.firstNamePlaceholder')}
          required
        />
        <Input
          {...FIELDS.lastName}
          {...field('lastName')}
          label={t('createResident.lastName')}
          placeholder={t('createResident.lastNamePlaceholder')}
          required
        />
      </FieldRow>
      <Input
        {...FIELDS.phone}
        {...field('phone')}
        {...(onDone && { onSubmitEditing: onDone, returnKeyType: 'done' })}
        label={t('createResident.phone')}
        placeholder={t('createResident.phonePlaceholder')}
        required
      />
    </>
  );
}
