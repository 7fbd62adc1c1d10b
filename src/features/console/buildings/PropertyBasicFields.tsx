import { useTranslation } from '@/i18n/text';
import { Input, type InputProps } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import type { FormPart } from '@/kit/forms/useForm';
import { BASIC_NAMES, type PropertyBasics } from './basics';

/** Nothing of whoever types is to be filled in by their device. */
export const unfilled = { autoComplete: 'off', textContentType: 'none' } as const;

const TYPED: Record<keyof PropertyBasics, InputProps> = {
  name: { required: true, autoCapitalize: 'words' },
  address: { required: true, autoCapitalize: 'sentences' },
  city: { required: true, autoCapitalize: 'words' },
  country: { required: true, autoCapitalize: 'words' },
  phone: FIELDS.phone,
  email: { ...FIELDS.email, returnKeyType: 'done' },
};

interface Props {
  form: Pick<FormPart<PropertyBasics>, 'field'> & { touch: (name: keyof PropertyBasics) => void };
  /** For the keyboard's key in the last field, which else only closes it. */
  onSubmitLast?: () => void;
}

export function PropertyBasicFields({ form, onSubmitLast }: Props) {
  const { t } = useTranslation('superadmin');
  return BASIC_NAMES.map((name) => (
    <Input
      key={name}
      {...form.field(name)}
      {...TYPED[name]}
      {...unfilled}
      {...(name === 'email' && { onNext: undefined, onSubmitEditing: onSubmitLast })}
      label={t(`propertyForm.${name}.label`)}
      placeholder={t(`propertyForm.${name}.placeholder`)}
      onBlur={() => form.touch(name)}
    />
  ));
}
