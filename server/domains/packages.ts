import type { Package } from '../../src/api/records';
import { domain, HOUR, need, only, table, type Stored } from '../domain';
import { newPickupCode } from '../passes';

type StoredPackage = Stored<Package> & { propertyId: string };

export const packageTable = table<StoredPackage>(({ building, people, units, clock }) => {
  const parcel = (senderName: string, unitId: string, more: Partial<StoredPackage> = {}) => ({
    status: 'NOTIFIED' as const,
    senderName,
    unitId,
    qrToken: newPickupCode(),
    receivedBy: people.guard._id,
    createdAt: clock.iso(-3 * HOUR),
    propertyId: building._id,
    ...more,
  });
  return [
    parcel('Librería Central', units['A-5B']._id, { description: 'Caja mediana', trackingNumber: 'LC-20718' }),
    parcel('Farmacia del Parque', units['A-5A']._id, { notes: 'Mantener en frío' }),
    parcel('Ferretería Bolívar', units['A-5B']._id, {
      status: 'DELIVERED',
      createdAt: clock.at(-4, '11:20'),
      deliveredTo: people.resident._id,
    }),
  ];
});

export const packages = domain(({ store, embed }) => {
  const parcels = store.table(packageTable);
  const show = (parcel: StoredPackage) => embed(parcel, 'unitId', 'receivedBy', 'deliveredTo');

  return {
    'GET /packages/validate/:code': only(['SECURITY', 'ADMIN'], ({ user, params }) => {
      const found = parcels.find(({ qrToken }) => qrToken === params.code);
      return { package: show(parcels.need(found?._id, user, 'No se encontró un paquete con este código.')) };
    }),
    'GET /packages/:id': ({ user, params }) => {
      const parcel = parcels.need(params.id, user, 'No se encontró el paquete.');
      need(user.is('SECURITY', 'ADMIN') || user.unitIds.includes(parcel.unitId));
      return { package: show(parcel) };
    },
  };
});
