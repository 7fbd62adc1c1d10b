import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { useTranslation, type TextKey } from '../../i18n/text';
import { Input, type InputProps } from '../../kit/Input';
import type { AccountValues } from './accountForm';
import type { AccountForm } from './useAccountForm';

type Field = keyof AccountValues;

export const EMAIL_FIELD = {
  keyboardType: 'email-address',
  autoCapitalize: 'none',
  autoCorrect: false,
} satisfies InputProps;

const newPassword: InputProps = {
  secureTextEntry: true,
  autoCapitalize: 'none',
  autoComplete: 'new-password',
  textContentType: 'newPassword',
};
const FIELDS: Record<Field, InputProps> = {
  firstName: { autoCapitalize: 'words', autoComplete: 'given-name', textContentType: 'givenName' },
  lastName: { autoCapitalize: 'words', autoComplete: 'family-name', textContentType: 'familyName' },
  email: { ...EMAIL_FIELD, autoComplete: 'email', textContentType: 'emailAddress' },
  phone: { keyboardType: 'phone-pad', autoComplete: 'tel', textContentType: 'telephoneNumber' },
  password: newPassword,
  confirm: newPassword,
};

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
      {row.map((name) => {
        const next = order[order.indexOf(name) + 1];
        const note = !form.errors[name] && textOf(help?.[name]);
        return (
          <View key={name} style={row.length > 1 && styles.cell}>
            <Input
              {...FIELDS[name]}
              {...form.field(name)}
              required
              label={textOf(LABELS[texts][name])}
              placeholder={textOf(PLACEHOLDERS[texts][name])}
              editable={!busy}
              returnKeyType={next ? 'next' : 'done'}
              submitBehavior={next ? 'submit' : 'blurAndSubmit'}
              onSubmitEditing={() => (next ? form.focus(next) : onSubmit?.())}
            />
            {!!note && <HelpLine text={note} />}
          </View>
        );
      })}
    </View>
  ));
}

/** Belongs to the field above it. */
export const HelpLine = ({ text }: { text: string }) => <Text style={styles.help}>{text}</Text>;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  cell: { flex: 1 },
  help: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary, marginTop: -14, marginBottom: 20, marginLeft: 4 },
});
