/*
 * Lists the buildings and lets the operator switch, delete, open or add one. `load` holds the
 * list; `toggle` and `remove` send a request for one building and, once it has succeeded, correct
 * that list in place instead of loading it again. Their busy state goes by the building's id, so a
 * card shows just its own work. The remaining presses navigate to other screens.
 */
import { useWindowDimensions } from 'react-native';
import { propertiesAPI } from '@/api/properties';
import type { Property } from '@/api/records';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import { FAB } from '@/kit/layout/FAB';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { getPropertyColumns } from '../columns';
import { Header } from './Header';
import { PropertyCard } from './PropertyCard';

/** Every building of the service, for its operator. */
export default function ManagePropertiesScreen({ navigation }: ScreenProps<'Properties'>) {
  const { t } = useTranslation('superadmin');
  const columns = getPropertyColumns(useWindowDimensions().width);
  // Begins as an empty array, so `load.data.length` can be read before the first answer.
  const load = useAsyncData(async () => (await propertiesAPI.getAll()).properties, [], { initial: [] });

  // Names the step from the state before it: an active building gives 'deactivate', an inactive
  // one or one without `isActive` gives 'activate'. The word becomes part of the text keys below,
  // so changing it means changing those keys.
  const wayOf = ({ isActive }: Property) => (isActive ? 'deactivate' : 'activate');
  const toggle = useAction(({ _id, isActive }: Property) => propertiesAPI.update(_id, { isActive: !isActive }), {
    busyKey: ({ _id }) => _id,
    ask: (property) => ({
      title: t(`manageProperties.toggle.${wayOf(property)}Title`),
      message: t(`manageProperties.toggle.${wayOf(property)}Confirm`),
      confirmText: t(`manageProperties.toggle.${wayOf(property)}Button`),
    }),
    repeatable: true,
    about: ({ name }) => name,
    // The row gets the opposite of the record that was pressed, the same value that was sent.
    // Flipping the row's own state could differ from it if the list had changed meanwhile.
    done: (_, { _id, isActive }) =>
      load.setData((all) => all.map((each) => (each._id === _id ? { ...each, isActive: !isActive } : each))),
    // `property` is still the record from before the switch; the updated one would name the
    // opposite step.
    success: (_, property) => t(`manageProperties.toggle.${wayOf(property)}Success`),
    show: 'dialog',
    failureTitle: t('manageProperties.toggleErrorTitle'),
    failure: ({ said }, property) => said ?? t(`manageProperties.toggle.${wayOf(property)}Error`),
  });
  const remove = useAction(({ _id }: Property) => propertiesAPI.delete(_id), {
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('manageProperties.deleteConfirmTitle', { name }),
      message: t('manageProperties.deleteConfirmMessage'),
      confirmText: t('manageProperties.deleteAction'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    // The row goes after the request has succeeded, so a failure leaves the list as it was.
    done: (_, { _id }) => load.setData((all) => all.filter((each) => each._id !== _id)),
    success: t('manageProperties.deleteSuccess'),
    show: 'dialog',
    failureTitle: t('manageProperties.deleteErrorTitle'),
    failure: t('manageProperties.deleteError'),
  });

  // Used by the empty list's button and by the FAB, which needs at least one building to appear,
  // so the two aren't offered together.
  const create = () => navigation.navigate('CreateProperty');
  return (
    <AsyncList
      load={load}
      skeleton="cards"
      width="wide"
      columns={columns}
      gap={SPACING.lg}
      header={<Header />}
      renderItem={(property) => (
        <PropertyCard
          property={property}
          switching={toggle.isBusy(property._id)}
          removing={remove.isBusy(property._id)}
          onToggle={() => toggle.run(property)}
          onRemove={() => remove.run(property)}
          onOpenAdmins={() =>
            navigation.navigate('PropertyAdmins', { propertyId: property._id, propertyName: property.name })
          }
          onEdit={() => navigation.navigate('EditProperty', { propertyId: property._id })}
        />
      )}
      empty={{
        icon: 'building-2',
        title: t('manageProperties.emptyTitle'),
        message: t('manageProperties.emptyText'),
        actionLabel: t('manageProperties.createProperty'),
        onAction: create,
      }}
      fab={load.data.length > 0 && <FAB accessibilityLabel={t('manageProperties.createProperty')} onPress={create} />}
    />
  );
}
