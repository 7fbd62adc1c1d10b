/*
 * Lists a building's administrators and lets the operator make them supervisors, remove them or
 * add another. `load` holds the list for the route's `propertyId`, and both actions change it
 * locally without loading it again. They do so at different moments: `supervise` shows the new
 * state first and takes it back on failure, while `remove` waits for its request to succeed before
 * the row goes. Both keep their busy state by the administrator's id.
 */
import { useWindowDimensions } from 'react-native';
import type { User } from '@/api/records';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { administratorsOf, nameOf, removeAdministrator, setSupervisor } from '../administrators';
import { getPropertyColumns } from '../columns';
import { AdminCard } from './AdminCard';

/** Who runs a building, and which of them may read the conversations of all. */
export default function PropertyAdminsScreen({ navigation, route }: ScreenProps<'PropertyAdmins'>) {
  const { t } = useTranslation('superadmin');
  const { propertyId, propertyName } = route.params;
  const columns = getPropertyColumns(useWindowDimensions().width);
  const load = useAsyncData(() => administratorsOf(propertyId), [propertyId], { initial: [] });

  // Rebuilds just the matching row, from the list as it is at that moment, so other rows changed
  // meanwhile keep their state.
  const show = ({ _id }: User, isSupervisor: boolean) =>
    load.setData((all) => all.map((each) => (each._id === _id ? { ...each, isSupervisor } : each)));
  const supervise = useAction(
    async (administrator: User, isSupervisor: boolean) => {
      // Shown before the request, so the switch moves without waiting for the answer.
      show(administrator, isSupervisor);
      try {
        await setSupervisor(propertyId, administrator._id, isSupervisor);
      } catch (failure) {
        // The wanted value turned round is the earlier one, as a switch asks for a change: wanting
        // true shows true, and a failure puts back false.
        show(administrator, !isSupervisor);
        // Thrown again so that `useAction` learns of it; swallowed here, the failure would end
        // like a success.
        throw failure;
      }
    },
    {
      busyKey: ({ _id }) => _id,
      // Granting is confirmed first; withdrawing has nothing to ask and gives null.
      ask: (administrator, isSupervisor) =>
        isSupervisor
          ? {
              title: t('propertyAdmins.supervisorConfirmTitle', { name: nameOf(administrator) }),
              message: t('propertyAdmins.supervisorConfirmMessage', { name: nameOf(administrator) }),
              confirmText: t('propertyAdmins.supervisorConfirm'),
            }
          : null,
      about: nameOf,
      // The third parameter is the wanted state, which picks the text; the result and the
      // administrator aren't needed for it.
      success: (_, __, isSupervisor) =>
        t(isSupervisor ? 'propertyAdmins.supervisorOn' : 'propertyAdmins.supervisorOff'),
      failure: t('propertyAdmins.supervisorError'),
    },
  );
  const remove = useAction(({ _id }: User) => removeAdministrator(propertyId, _id), {
    busyKey: ({ _id }) => _id,
    ask: (administrator) => ({
      title: t('propertyAdmins.removeConfirmTitle', { name: nameOf(administrator), property: propertyName }),
      message: t('propertyAdmins.removeConfirmMessage'),
      confirmText: t('propertyAdmins.removeConfirm'),
      destructive: true,
    }),
    repeatable: true,
    about: nameOf,
    done: (_, { _id }) => load.setData((all) => all.filter((each) => each._id !== _id)),
    // Removal may also delete the account. The action's result tells whether it did, and the
    // message follows it.
    success: (isAccountDeleted, administrator) =>
      t(isAccountDeleted ? 'propertyAdmins.removeSuccessDeleted' : 'propertyAdmins.removeSuccess', {
        name: nameOf(administrator),
      }),
    show: 'dialog',
    failureTitle: t('propertyAdmins.removeErrorTitle'),
    failure: t('propertyAdmins.deleteError'),
  });

  // The name travels with the id, as this screen too takes it from the route instead of loading
  // the building.
  const create = () => navigation.navigate('CreateAdmin', { propertyId, propertyName });
  return (
    <AsyncList
      load={load}
      skeleton="cards"
      width="wide"
      columns={columns}
      gap={SPACING.lg}
      renderItem={(administrator) => (
        <AdminCard
          administrator={administrator}
          property={propertyName}
          switching={supervise.isBusy(administrator._id)}
          removing={remove.isBusy(administrator._id)}
          onSupervisor={(isSupervisor) => supervise.run(administrator, isSupervisor)}
          onRemove={() => remove.run(administrator)}
        />
      )}
      empty={{
        icon: 'user-plus',
        title: t('propertyAdmins.emptyTitle'),
        message: t('propertyAdmins.emptyText'),
        actionLabel: t('propertyAdmins.createAdmin'),
        onAction: create,
      }}
      fab={load.data.length > 0 && <FAB accessibilityLabel={t('propertyAdmins.createAdmin')} onPress={create} />}
    />
  );
}
