import { StyleSheet, View } from 'react-native';
import { SPACING } from '../../config/theme';
import { useTranslation, type TextKey } from '../../i18n/text';
import { Input, type InputProps } from '../../kit/Input';
import type { AccountValues } from './accountForm';
import { FIELDS } from './fields';
import type { AccountForm } from './useAccountForm';

type Field = keyof AccountValues;

const KINDS: Record<Field, InputProps> = { ...FIELDS, password: FIELDS.newPassword, confirm: FIELDS.newPassword };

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
  form: AccountForm;
  texts: 'register' | 'activate';
  /** The fields in the order they are asked; those of one row stand side by side. */
  rows: Field[][];
  help?: Texts;
  busy: boolean;
  /** The last field's key; without it, the key only closes the keyboard. */
  onSubmit?: () => void;
}

export function AccountFields({ form, texts, rows, help, busy, onSubmit }: Props) {
  const { t } = useTranslation('auth');
  const order = rows.flat();
  const textOf = (key?: TextKey<'auth'>) => key && t(key);

  return rows.map((row) => (
    <View key={row[0]} style={row.length > 1 && styles.row}>
      {row.map((name) => (
        <View key={name} style={row.length > 1 && styles.cell}>
          <Input
            {...KINDS[name]}
            {...form.field(name, order[order.indexOf(name) + 1] ?? onSubmit)}
            required
            label={textOf(LABELS[texts][name])}
            placeholder={textOf(PLACEHOLDERS[texts][name])}
            help={textOf(help?.[name])}
            disabled={busy}
          />
        </View>
      ))}
    </View>
  ));
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  cell: { flex: 1 },
});
