/*
 * Builds the form with which an account is created and reports the password that the account ended
 * up with. The values live in `useForm`: `check` gives a text or false for each field, `send`
 * passes the trimmed values to `create`, and the answer is a password that may differ from the
 * typed one. `isUnknown` then decides between a short success text and a message that spells out
 * the password. The chosen role steers the rest, since `takesUnits` settles whether units are
 * shown, required and sent.
 */
import { StyleSheet, Text } from 'react-native';
import type { UserRole } from '@/api/enums';
import { fullNameOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { showMessage } from '@/kit/feedback';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { looksLikeEmail } from '@/kit/fields/email';
import { FieldRow, Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FIELDS, unfilled } from '@/kit/fields/personFields';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { getRoleLabel } from '@/kit/values/status';
import { generatePassword } from './password';
import { takesUnits } from './roles';
import { useCreateUser } from './useCreateUser';

/**
 * The chips appear in this order.
 */
const ROLES: UserRole[] = ['OWNER', 'RESIDENT', 'SECURITY', 'BOARD', 'ADMIN'];
/**
 * Compared with the untrimmed length, so five characters are refused and six pass. The same number
 * goes into the error text as its count.
 */
const SHORTEST_PASSWORD = 6;

/**
 * The starting values, whose type also describes what was sent in `isUnknown`. An empty `role`
 * stands for no choice yet. `generated` is bookkeeping for this screen: `send` doesn't pass it on.
 */
const EMPTY = {
  email: '',
  password: '',
  /** The password that was made up last. */
  generated: '',
  firstName: '',
  lastName: '',
  phone: '',
  role: '' as UserRole | '',
  unitIds: [] as string[],
};

/** The administration creates somebody's account, and tells them the password. */
export default function CreateUserScreen({ navigation }: ScreenProps<'CreateUser'>) {
  const { t } = useTranslation('adminUsers');
  const create = useCreateUser();

  const form = useForm(EMPTY, {
    // Each entry is an error text, or false where the field is fine. A missing email or password
    // gets its own text before the form of it is looked at, so an empty password is reported as
    // required and not as too short. Spaces alone count as empty in the email, the names and the
    // phone. In the password they count as characters, and `send` leaves it untrimmed as well.
    check: ({ email, password, firstName, lastName, phone, role, unitIds }) => ({
      email: email.trim()
        ? !looksLikeEmail(email) && t('createUser.errors.emailInvalid')
        : t('createUser.errors.emailRequired'),
      password: password
        ? password.length < SHORTEST_PASSWORD && t('createUser.errors.passwordShort', { count: SHORTEST_PASSWORD })
        : t('createUser.errors.passwordRequired'),
      firstName: !firstName.trim() && t('createUser.errors.firstNameRequired'),
      lastName: !lastName.trim() && t('createUser.errors.lastNameRequired'),
      phone: !phone.trim() && t('createUser.errors.phoneRequired'),
      role: !role && t('createUser.errors.roleRequired'),
      unitIds: takesUnits(role) && !unitIds.length && t('createUser.unitRequired'),
    }),
    incomplete: t('createUser.errors.fixFields'),
    // The cast of `role` rests on `check`, which reports an error while no role is chosen. For a
    // role without units `unitIds` is sent as undefined rather than as an empty list.
    send: ({ email, password, firstName, lastName, phone, role, unitIds }) =>
      create({
        email: email.trim(),
        password,
        firstName: firstName.trim(),
        lastName: lastName.trim(),
        phone: phone.trim(),
        role: role as UserRole,
        unitIds: takesUnits(role) ? unitIds : undefined,
      }),
    about: fullNameOf,
    failure: t('createUser.error'),
    // Either this text or the message of `done` appears, since both ask `isUnknown` and take
    // opposite branches. If the administrator typed 'abc123' and 'abc123' comes back, the password
    // is known and the success text is enough. If something else comes back, or the one from
    // `generate` was left as it was, this gives null and `done` shows the password.
    success: (password, sent) => (isUnknown(password, sent) ? null : t('createUser.success')),
    // Also after the screen was left: the password can't be looked up anywhere.
    done: (password, sent) =>
      isUnknown(password, sent) &&
      showMessage(
        t('createUser.passwordToShareTitle'),
        t('createUser.passwordToShareMessage', { email: sent.email.trim(), password }),
      ),
    // Going back is kept apart from `done`, because the password has to be shown even when there
    // is no longer a screen to leave.
    whenInFront: () => navigation.goBack(),
  });
  /** Whether the administrator hasn't typed the password that the account now has. */
  const isUnknown = (password: string, sent: typeof EMPTY) => password === sent.generated || password !== sent.password;

  const { role } = form.values;
  // Called whatever the role is: a hook may not depend on a condition, and the role can still
  // change while the form is open.
  const units = useBuildingUnits();
  // Puts the same text into `password` and `generated` in one step, which is how `isUnknown`
  // recognises it later. If the administrator edits the password afterwards, `generated` keeps the
  // old text, the two differ, and the password counts as typed.
  const generate = () => {
    const generated = generatePassword();
    form.set({ password: generated, generated });
  };
  // A role without units empties the choice, so units picked earlier neither linger unseen nor
  // return when the role is changed back. Between two roles that take units the choice is kept.
  const chooseRole = (next: UserRole | '') =>
    form.set({ role: next, unitIds: takesUnits(next) ? form.values.unitIds : [] });

  // The order of the props matters: later ones win over those that are spread in before them. That
  // is how `chooseRole` replaces the plain `onChange` of the role field, and how the phone, the
  // last text field, loses its `onNext`. The text about a building without units waits for
  // `units.loaded`, as the list is also empty before that.
  return (
    <FormScreen footer={<FormButtons title={t('createUser.submit')} busy={form.busy} onSubmit={form.submit} />}>
      <Text style={styles.subtitle}>{t('createUser.subtitle')}</Text>
      <Fields card>
        <Input
          {...form.field('email')}
          {...FIELDS.email}
          {...unfilled}
          label={t('createUser.emailLabel')}
          placeholder={t('createUser.emailPlaceholder')}
          required
        />
        <Input
          {...form.field('password')}
          {...FIELDS.newPassword}
          label={t('createUser.passwordLabel')}
          placeholder={t('createUser.passwordPlaceholder')}
          required
        />
        <Button
          title={t('createUser.generatePassword')}
          accessibilityHint={t('createUser.generatePasswordHint')}
          variant="text"
          size="small"
          disabled={form.busy}
          onPress={generate}
          style={styles.generate}
        />
        <FieldRow>
          <Input
            {...form.field('firstName')}
            {...FIELDS.firstName}
            {...unfilled}
            label={t('createUser.firstNameLabel')}
            placeholder={t('createUser.firstNamePlaceholder')}
            required
          />
          <Input
            {...form.field('lastName')}
            {...FIELDS.lastName}
            {...unfilled}
            label={t('createUser.lastNameLabel')}
            placeholder={t('createUser.lastNamePlaceholder')}
            required
          />
        </FieldRow>
        <Input
          {...form.field('phone')}
          {...FIELDS.phone}
          {...unfilled}
          onNext={undefined}
          label={t('createUser.phoneLabel')}
          placeholder={t('createUser.phonePlaceholder')}
          required
        />
      </Fields>
      <Fields card>
        <ChoiceChips
          {...form.field('role')}
          onChange={chooseRole}
          label={t('createUser.roleLabel')}
          required
          options={ROLES.map((each) => ({ value: each, label: getRoleLabel(each) }))}
        />
        {takesUnits(role) && (
          <UnitField
            {...form.field('unitIds')}
            multiple
            units={units}
            failure={t('editUser.unitsLoadError')}
            label={t('createUser.unitLabel')}
            placeholder={t(units.loaded && !units.data.length ? 'createUser.noUnits' : 'createUser.unitPlaceholder')}
            disabled={form.busy || !units.data.length}
            required
          />
        )}
      </Fields>
      <Notice icon={null} text={t(takesUnits(role) ? 'createUser.infoWithUnit' : 'createUser.infoNoUnit')} />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  subtitle: TEXTS.quiet,
  // Close to the field that it fills, and beginning where the fields do.
  generate: { alignSelf: 'flex-start', marginTop: -SPACING.md, marginLeft: -SPACING.md },
});
