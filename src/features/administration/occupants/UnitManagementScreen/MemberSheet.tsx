/*
 * Edits one occupant in a sheet of its own: name, phone, and whether they are a tenant and active.
 * `useForm` takes its values from the member through `formOf`, and `buildMemberUpdate` turns them
 * into what is sent. Removing is left to the parent, which also closes this sheet after a save and
 * reloads the lists.
 */
import { fullNameOf } from '@/api/refs';
import type { UnitMember } from '@/api/units';
import { usersAPI } from '@/api/users';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Input } from '@/kit/fields/Input';
import { FIELDS } from '@/kit/fields/personFields';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { useForm } from '@/kit/forms/useForm';
import { Sheet } from '@/kit/layout/Sheet';
import { buildMemberUpdate, formOf } from './unitsData';

interface Props {
  member: UnitMember;
  /**
   * Reads the member again from the server. It gives undefined when they are no longer among the
   * unit's members.
   */
  reread: (member: UnitMember) => Promise<UnitMember | undefined>;
  /** While any occupant is being removed from the unit. */
  removing: boolean;
  onRemove: () => void;
  /**
   * Runs after a successful save. The parent closes the sheet here, so nothing in this component
   * does so.
   */
  onSaved: () => Promise<void>;
  onClose: () => void;
}

/** Edits an occupant, above the sheet of their unit. */
export function MemberSheet({ member, reread, removing, onRemove, onSaved, onClose }: Props) {
  const { t } = useTranslation('adminUsers');
  const { field, submit, busy, dirty } = useForm(formOf, {
    record: member,
    reread,
    // Blanks alone don't count as a name. The phone may be left empty.
    check: ({ firstName, lastName }) => ({
      firstName: !firstName.trim() && t('unitMgmt.firstNameRequired'),
      lastName: !lastName.trim() && t('unitMgmt.lastNameRequired'),
    }),
    leave: false,
    // The id comes from the member that the sheet was opened for, and `buildMemberUpdate` gets the
    // stored record beside the typed values.
    send: (values, stored) => usersAPI.update(member._id, buildMemberUpdate(values, stored)),
    about: fullNameOf,
    done: onSaved,
    success: t('unitMgmt.saved'),
    show: 'dialog',
    failureTitle: t('unitMgmt.saveError'),
  });
  // The form's own `leave` is off, and the sheet is told of `busy` and `dirty` instead. Saving is
  // disabled during a removal and removing during a save, so the buttons can't start both at once.
  return (
    <Sheet visible onClose={onClose} busy={busy} dirty={dirty} title={t('unitMgmt.editTitle')}>
      <Input
        {...FIELDS.firstName}
        {...field('firstName')}
        label={t('unitMgmt.firstNameLabel')}
        placeholder={t('unitMgmt.firstNamePlaceholder')}
        required
      />
      <Input
        {...FIELDS.lastName}
        {...field('lastName')}
        label={t('unitMgmt.lastNameLabel')}
        placeholder={t('unitMgmt.lastNamePlaceholder')}
        required
      />
      <Input
        {...FIELDS.phone}
        {...field('phone')}
        label={t('unitMgmt.phoneLabel')}
        placeholder={t('unitMgmt.phonePlaceholder')}
      />
      <SwitchRow {...field('isTenant')} label={t('unitMgmt.tenantLabel')} help={t('unitMgmt.tenantHint')} />
      <SwitchRow {...field('isActive')} label={t('unitMgmt.activeLabel')} help={t('unitMgmt.activeHint')} />
      <Button title={t('unitMgmt.saveButton')} fullWidth loading={busy} disabled={removing} onPress={submit} />
      <Button
        title={t('unitMgmt.removeButton')}
        icon="user-minus"
        variant="danger"
        fullWidth
        disabled={busy || removing}
        onPress={onRemove}
      />
    </Sheet>
  );
}
