/*
 * Turns a grid of field names into the text inputs of an account form, for registering or for
 * activating. Each input merges three sources: the settings for its kind of data, the form's value
 * and handlers, and the translated texts of the chosen set. Values and checks stay with the
 * caller's form, and the caller also decides which fields are asked.
 */
import { useTranslation, type TextKey } from '@/i18n/text';
import { FieldRow } from '@/kit/fields/Fields';
import { Input, type InputProps } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import type { FormPart } from '@/kit/forms/useForm';
import type { AccountValues } from './accountForm';

/**
 * Units and consent aren't typed into an Input, so the type keeps them out of `rows`; the
 * activation screen renders the consent itself.
 */
type Field = Exclude<keyof AccountValues, 'units' | 'privacy'>;

/**
 * The two password entries follow the spread, so they win over `FIELDS.password`, which is for a
 * password that exists already.
 */
const KINDS: Record<Field, InputProps> = { ...FIELDS, password: FIELDS.newPassword, confirm: FIELDS.newPassword };
/** Registration sends the e-mail in lower case, and shows it like that while it is typed. */
const small = { textTransform: 'lowercase' } as const;

type Texts = Partial<Record<Field, TextKey<'auth'>>>;
const LABELS: Record<'register' | 'activate', Texts> = {
  register: {
    firstName: 'register.firstNameLabel',
    lastName: 'register.lastNameLabel',
    email: 'register.emailLabel',
    phone: 'register.phoneLabel',
    password: 'register.passwordLabel',
    confirm: 'register.confirmPasswordLabel',
  },
  activate: {
    firstName: 'activate.firstName',
    lastName: 'activate.lastName',
    email: 'activate.emailLabel',
    phone: 'activate.phone',
    password: 'activate.password',
    confirm: 'activate.confirmPassword',
  },
};
/**
 * A field without an entry gets no placeholder: when activating, only the e-mail has one.
 */
const PLACEHOLDERS: typeof LABELS = {
  register: {
    firstName: 'register.firstNamePlaceholder',
    lastName: 'register.lastNamePlaceholder',
    email: 'register.emailPlaceholder',
    phone: 'register.phonePlaceholder',
  },
  activate: { email: 'activate.emailPlaceholder' },
};

interface Props {
  form: FormPart<AccountValues>;
  texts: 'register' | 'activate';
  /** The fields in the order they are asked; those of one row stand side by side. */
  rows: Field[][];
  help?: Texts;
  /** What the keyboard's key does in the last field, if no other field follows. */
  onSubmit?: () => void;
}

export function AccountFields({ form, texts, rows, help, onSubmit }: Props) {
  const { t } = useTranslation('auth');
  // The last field of the last row; for rows that end in `['confirm']` it is `confirm`. Without
  // rows it is undefined, and no input submits.
  const last = rows.at(-1)?.at(-1);
  const textOf = (key?: TextKey<'auth'>) => key && t(key);

  // A row is keyed by its first field, not by its position, so the other inputs keep their state
  // if a row before them comes or goes. Rows therefore mustn't be empty, nor two of them start
  // with the same field.
  return rows.map((row) => (
    <FieldRow key={row[0]}>
      {row.map((name) => (
        <Input
          key={name}
          {...KINDS[name]}
          {...form.field(name)}
          onSubmitEditing={name === last ? onSubmit : undefined}
          required
          style={name === 'email' && texts === 'register' && small}
          label={textOf(LABELS[texts][name])}
          placeholder={textOf(PLACEHOLDERS[texts][name])}
          help={textOf(help?.[name])}
        />
      ))}
    </FieldRow>
  ));
}
