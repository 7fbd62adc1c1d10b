/*
 * Shows a form for a new administrator of the building given in the route. `useForm` checks the
 * values and hands them to `create`, which `useSendOnce` builds from the request and from a way to
 * recognise an account that already exists. The fields are drawn from one table, so their names,
 * keyboard settings and texts share the same keys.
 */
import { StyleSheet, Text } from 'react-native';
import { propertiesAPI, type AdminFields } from '@/api/properties';
import type { User } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { isValidEmail } from '@/kit/fields/email';
import { Input, type InputProps } from '@/kit/fields/Input';
import { FIELDS, unfilled } from '@/kit/fields/personFields';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { lineLimit } from '@/kit/layout/letters';
import type { ScreenProps } from '@/kit/routing/screens';
import { administratorsOf } from './administrators';

/**
 * In characters: five are refused, six are accepted.
 */
const SHORTEST_PASSWORD = 6;
/**
 * Also decides which fields are shown and in what order, since `NAMES` is taken from its keys.
 */
const EMPTY: AdminFields = { firstName: '', lastName: '', email: '', phone: '', password: '' };

/**
 * The `Record` type demands an entry for each field of `AdminFields`. The password is the last
 * one, so its key says done and leads to no next field.
 */
const TYPED: Record<keyof AdminFields, InputProps> = {
  firstName: { ...FIELDS.firstName, ...unfilled },
  lastName: { ...FIELDS.lastName, ...unfilled },
  email: { ...FIELDS.email, ...unfilled },
  phone: { ...FIELDS.phone, ...unfilled },
  password: { ...FIELDS.newPassword, returnKeyType: 'done', onNext: undefined },
};
const NAMES = Object.keys(EMPTY) as (keyof AdminFields)[];

/** Adds an administrator to a building. The operator tells them the password. */
export default function CreateAdminScreen({ navigation, route }: ScreenProps<'CreateAdmin'>) {
  const { t } = useTranslation('superadmin');
  const { propertyId, propertyName } = route.params;
  const create = useSendOnce<AdminFields, User, void>({
    kind: `administrator of ${propertyId}`,
    send: async (fields) => {
      const answer = await propertiesAPI.createAdminForProperty(propertyId, fields);
      // Only an address that already had an account needs the extra message. It isn't awaited, so
      // the form finishes without waiting for it to be closed.
      if (!answer?.hadAccount) return;
      void showMessage(t('createAdmin.hadAccountTitle', { email: fields.email }), t('createAdmin.hadAccountMessage'));
    },
    list: () => administratorsOf(propertyId),
    isSame: (account, sent) => account.email.toLowerCase() === sent.email.toLowerCase(),
    about: ({ email }) => email.toLowerCase(),
  });
  const form = useForm(EMPTY, {
    // A text is the field's error, and `false` means there is none. The email and the password
    // each have two errors, one for an empty field and one for an unfit value: `abc12` is too
    // short, while an empty password is reported as missing.
    check: ({ firstName, lastName, email, phone, password }) => ({
      firstName: !firstName.trim() && t('createAdmin.errors.firstName'),
      lastName: !lastName.trim() && t('createAdmin.errors.lastName'),
      email: email.trim() ? !isValidEmail(email) && t('createAdmin.invalidEmail') : t('createAdmin.errors.email'),
      phone: !phone.trim() && t('createAdmin.errors.phone'),
      password: password
        ? password.length < SHORTEST_PASSWORD && t('createAdmin.passwordTooShort')
        : t('createAdmin.errors.password'),
    }),
    // Each field starts empty, so a single character in one of them counts as a change.
    changed: (values) => Object.values(values).some(Boolean),
    // The password is taken out before trimming, because blanks at its ends belong to it. The
    // check above counts them too.
    send: ({ password, ...contact }) => create({ ...trimmed(contact), password }),
    about: fullNameOf,
    success: t('createAdmin.createSuccess'),
    failure: t('createAdmin.createError'),
    whenInFront: () => navigation.goBack(),
  });
  // The order of the props matters: the settings in `TYPED` win over those of `form.field`. Only
  // the password submits the form from the keyboard.
  return (
    <FormScreen footer={<FormButtons title={t('createAdmin.submit')} busy={form.busy} onSubmit={form.submit} />}>
      {!!propertyName && (
        <Text numberOfLines={lineLimit(2)} style={styles.property}>
          {propertyName}
        </Text>
      )}
      <Card variant="outlined" title={t('createAdmin.sectionTitle')} gap={SPACING.lg}>
        {NAMES.map((name) => (
          <Input
            key={name}
            {...form.field(name)}
            {...TYPED[name]}
            onSubmitEditing={name === 'password' ? form.submit : undefined}
            label={t(`createAdmin.${name}.label`)}
            placeholder={t(`createAdmin.${name}.placeholder`)}
            required
            onBlur={() => form.touch(name)}
          />
        ))}
      </Card>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  property: { ...TYPOGRAPHY.bodyLg, color: COLORS.textSecondary },
});
