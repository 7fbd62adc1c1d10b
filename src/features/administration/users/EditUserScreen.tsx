/*
 * Loads one person by id and lets the administration change or remove them. `AsyncForm` hands the
 * loaded record to `EditUserForm`, where `formFrom` turns it into form values and `send` turns the
 * values back into an update. The role can't be changed here, but it decides which switches appear
 * and whether units do. Saving and removing are two separate actions that lock each other out, and
 * both leave the screen through `onDone`.
 */
import { StyleSheet, Text } from 'react-native';
import type { User } from '@/api/records';
import { fullNameOf, idOf } from '@/api/refs';
import { usersAPI, type UserFields } from '@/api/users';
import { withAlpha } from '@/config/color';
import { COLORS, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { DeleteButton } from '@/kit/DeleteButton';
import { isValidEmail } from '@/kit/fields/email';
import { FieldRow } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { UnitField, useBuildingUnits } from '@/kit/fields/UnitField';
import { FormButtons } from '@/kit/forms/FormButtons';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { useForm } from '@/kit/forms/useForm';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { takesUnits } from './roles';

/**
 * Serves the first load as well as `reread` in the form, so both get the bare user out of the
 * answer.
 */
const read = async (id: string) => (await usersAPI.getById(id)).user;

/** The administration corrects what is stored of a person, and what they may do in the building. */
export default function EditUserScreen({ navigation, route }: ScreenProps<'EditUser'>) {
  const { t } = useTranslation('adminUsers');
  const { userId } = route.params;
  // Focus isn't to start another load, because the form below is filled from this record and may
  // already hold typed changes.
  const load = useAsyncData(() => read(userId), [userId], { reloadOnFocus: false });
  return (
    <AsyncForm load={load} errorTitle={t('editUser.loadErrorTitle')}>
      {(user) => <EditUserForm user={user} onDone={() => navigation.goBack()} />}
    </AsyncForm>
  );
}

/** A switch whose value the record lacks stays without one until it is used: sent as off, it would lock people out. */
const formFrom = (user: User) => ({
  email: user.email ?? '',
  firstName: user.firstName ?? '',
  lastName: user.lastName ?? '',
  phone: user.phone ?? '',
  isActive: user.isActive,
  canMakeReservations: user.canMakeReservations,
  isTenant: user.isTenant === true,
  isBoardMember: user.isBoardMember === true,
  acceptsResidentMessages: user.acceptsResidentMessages !== false,
  unitIds: (user.unitIds?.length ? user.unitIds : [user.unitId]).map(idOf).filter(Boolean),
});
/**
 * A field that the record lacks gets a different default from switch to switch: `isTenant` and
 * `isBoardMember` count as off, `acceptsResidentMessages` as on, while `isActive` and
 * `canMakeReservations` stay undefined. The units come from `unitIds`, or from the single `unitId`
 * if that list is missing or empty. Entries without an id are dropped, so somebody without a unit
 * starts with an empty list.
 */
type Values = ReturnType<typeof formFrom>;

/**
 * Whether the email really changes: spaces around it or a change of capitals alone don't count.
 * `check`, `send` and `success` all ask this, so an email is validated, sent and announced under
 * the same condition.
 */
const isMoved = (values: Values, user: User) => values.email.trim().toLowerCase() !== (user.email ?? '').toLowerCase();

/**
 * Maps each switch to the middle part of its text keys: `isActive` leads to
 * 'editUser.active.label', and to 'editUser.active.on' or 'editUser.active.off'. With `as const`
 * the parts stay literal types, from which the exact keys can be built.
 */
const SWITCHES = {
  isActive: 'active',
  canMakeReservations: 'reservations',
  isTenant: 'tenant',
  isBoardMember: 'board',
  acceptsResidentMessages: 'residentMessages',
} as const;
type Switch = keyof typeof SWITCHES;
/**
 * The one switch that a role has besides the two common ones. A role that isn't listed gives
 * undefined and gets no extra switch.
 */
const OF_ROLE: Partial<Record<string, Switch>> = {
  RESIDENT: 'isTenant',
  OWNER: 'isBoardMember',
  ADMIN: 'acceptsResidentMessages',
};

function EditUserForm({ user, onDone }: { user: User; onDone: () => void }) {
  const { t } = useTranslation('adminUsers');
  const own = OF_ROLE[user.role];
  // A resident gets `isActive`, `canMakeReservations` and `isTenant`. The same list draws the
  // switches and fills the update, so a switch that isn't on the screen isn't sent either.
  const switches: Switch[] = ['isActive', 'canMakeReservations', ...(own ? [own] : [])];
  const hasUnits = takesUnits(user.role);
  // The hook runs for every role, as hooks must, and is told through its argument whether this
  // person has units at all.
  const units = useBuildingUnits(hasUnits);

  const form = useForm(formFrom, {
    record: user,
    reread: ({ _id }) => read(_id),
    apart: { unitIds: true },
    // The email is validated only if it was changed, so a stored one that wouldn't pass doesn't
    // stop somebody from correcting a phone number. The comparison uses the record that is handed
    // in, not the `user` prop. Units are demanded only where the role shows them.
    check: (values, stored) => ({
      email: isMoved(values, stored) && !isValidEmail(values.email) && t('editUser.errors.email'),
      firstName: !values.firstName.trim() && t('editUser.errors.firstName'),
      lastName: !values.lastName.trim() && t('editUser.errors.lastName'),
      phone: !values.phone.trim() && t('editUser.errors.phone'),
      unitIds: hasUnits && !values.unitIds.length && t('editUser.unitRequired'),
    }),
    incomplete: t('editUser.requiredFields'),
    send: (values, stored) => {
      // An unchanged email and the units of a role without any stay undefined instead of repeating
      // what is stored.
      const fields: UserFields = {
        email: isMoved(values, stored) ? values.email.trim() : undefined,
        firstName: values.firstName.trim(),
        lastName: values.lastName.trim(),
        phone: values.phone.trim(),
        unitIds: hasUnits ? values.unitIds : undefined,
      };
      // For an owner this copies `isBoardMember` but not `isTenant`, although `formFrom` fills in
      // both. A switch that never had a value is copied as undefined.
      for (const key of switches) fields[key] = values[key];
      return usersAPI.update(user._id, fields);
    },
    about: fullNameOf,
    // A message that was sent again comes first, because it says more than the plain note about a
    // changed email. Only without one does `isMoved` choose between that note and the general
    // text.
    success: ({ resent }, values, stored) => {
      if (resent === 'activation') return t('editUser.emailUpdatedResentActivation');
      if (resent === 'welcome') return t('editUser.emailUpdatedResentWelcome');
      return t(isMoved(values, stored) ? 'editUser.emailUpdated' : 'editUser.success');
    },
    show: 'dialog',
    failureTitle: t('editUser.error'),
    failure: t('editUser.tryAgain'),
    whenInFront: onDone,
  });

  // Takes the person out of the property, after a question that names them. It stands outside the
  // form, so typed changes that weren't saved play no part in it.
  const remove = useAction(() => usersAPI.removeFromProperty(user._id), {
    ask: () => ({
      title: t('editUser.deleteConfirmTitle'),
      message: t('editUser.deleteConfirmMessage', { name: fullNameOf(user) }),
      confirmText: t('editUser.deleteButton'),
      destructive: true,
    }),
    repeatable: true,
    about: () => fullNameOf(user),
    success: t('editUser.deleteSuccess'),
    show: 'dialog',
    failureTitle: t('editUser.deleteError'),
    failure: t('editUser.tryAgain'),
    whenInFront: onDone,
  });

  // Saving is off while the removal runs, and the removal is off while the form is sending, so the
  // two requests don't overlap for one person. The line at the top shows the email of the record
  // and doesn't follow what is typed.
  return (
    <FormScreen
      footer={<FormButtons title={t('editUser.save')} busy={form.busy} disabled={remove.busy} onSubmit={form.submit} />}
    >
      <Text style={styles.address} numberOfLines={1}>
        {user.email}
      </Text>
      <Card title={t('editUser.personalInfo')}>
        {user.emailStatus === 'BOUNCED' && (
          <Notice
            tone="danger"
            title={t('editUser.bounceTitle')}
            text={t('editUser.bounceNotice', {
              date: formatDate(user.emailBounce?.at),
              reason: user.emailBounce?.reason ?? '',
            })}
          />
        )}
        <Input
          {...form.field('email')}
          {...FIELDS.email}
          label={t('editUser.emailLabel')}
          placeholder={t('editUser.emailPlaceholder')}
        />
        <FieldRow>
          <Input
            {...form.field('firstName')}
            {...FIELDS.firstName}
            label={t('editUser.firstNameLabel')}
            placeholder={t('editUser.firstNamePlaceholder')}
            required
          />
          <Input
            {...form.field('lastName')}
            {...FIELDS.lastName}
            label={t('editUser.lastNameLabel')}
            placeholder={t('editUser.lastNamePlaceholder')}
            required
          />
        </FieldRow>
        <Input
          {...form.field('phone')}
          {...FIELDS.phone}
          onNext={undefined}
          label={t('editUser.phoneLabel')}
          placeholder={t('editUser.phonePlaceholder')}
          required
        />
      </Card>

      <Card title={t('editUser.permissions')}>
        {switches.map((key) => {
          // The default of false is for display only. The form keeps undefined until the switch is
          // used, and undefined is what `send` then passes on. The help text follows the displayed
          // value, so it reads as off in that case.
          const { value = false, ...field } = form.field(key);
          const texts = SWITCHES[key];
          return (
            <SwitchRow
              key={key}
              {...field}
              value={value}
              label={t(`editUser.${texts}.label`)}
              help={t(`editUser.${texts}.${value ? 'on' : 'off'}`)}
            />
          );
        })}
      </Card>

      {hasUnits && (
        <Card title={t('editUser.units')}>
          <Text style={styles.text}>
            {t(user.role === 'OWNER' ? 'editUser.unitsDescriptionOwner' : 'editUser.unitsDescriptionResident')}
          </Text>
          <UnitField
            {...form.field('unitIds')}
            multiple
            units={units}
            failure={t('editUser.unitsLoadError')}
            label={t('editUser.unitsLabel')}
            placeholder={t(units.loaded && !units.data.length ? 'editUser.noUnits' : 'editUser.unitsPlaceholder')}
            disabled={form.busy || !units.data.length}
            required
          />
        </Card>
      )}

      <Card title={t('editUser.dangerZone')} style={styles.danger}>
        <Text style={styles.text}>{t('editUser.dangerZoneDescription')}</Text>
        <DeleteButton
          title={t('editUser.deleteButton')}
          loading={remove.busy}
          disabled={form.busy}
          onPress={() => remove.run()}
        />
      </Card>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  address: TEXTS.quiet,
  text: TEXTS.small,
  danger: { borderWidth: 1, borderColor: withAlpha(COLORS.danger, 0.5) },
});
