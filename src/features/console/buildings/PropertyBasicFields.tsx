/*
 * Renders one input per name in `BASIC_NAMES`, so the order of the fields comes from basics.ts,
 * while the values stay in the form that the caller passes in.
 */
import { useTranslation } from '@/i18n/text';
import { Input, type InputProps } from '@/kit/fields/Input';
import { FIELDS, unfilled } from '@/kit/fields/personFields';
import type { FormPart } from '@/kit/forms/useForm';
import { BASIC_NAMES, type PropertyBasics } from './basics';

/**
 * A key added to the basics doesn't compile until it has an entry here.
 */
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
  /** What the keyboard's key does in the last field. Left out, it only closes the keyboard. */
  onSubmitLast?: () => void;
}

/**
 * Later spreads win: `TYPED` may replace what `form.field` returns, and the part for email comes
 * last so that its `onNext` is cleared and the keyboard's key calls `onSubmitLast`.
 */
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
