/*
 * Fills the store with three properties and the units of two of them, then returns what other demo
 * records refer to. Properties are added first because each unit carries the `_id` of its own. The
 * third property gets no units and is not returned.
 */
import type { Store, StoredUnit } from '../store';

/** Two towers of five floors with four doors each, a small building elsewhere, and one that is switched off. */
export function demoBuildings({ properties, units }: Store) {
  const building = properties.add({
    name: 'PH Vista del Mar',
    address: 'Avenida Balboa, calle 48 Este',
    city: 'Ciudad de Panamá',
    country: 'Panamá',
    phone: '+507 269-4410',
    email: 'administracion@vistadelmar.example',
    emailAlias: 'vistadelmar',
    isActive: true,
    settings: {
      maxAdvanceReservationDays: 30,
      allowBrokerListings: true,
      visitTimeLimitHours: 4,
      brokerLocation: { latitude: 8.9786, longitude: -79.5208 },
    },
    maintenance: {
      mode: 'PER_UNIT',
      pricePerM2: 0,
      currency: 'USD',
      dueDay: 10,
      note: 'Pon el número de tu unidad en la descripción de la transferencia.',
    },
    accountStatement: { reminderDays: [1, 15] },
    bankAccount: {
      bankName: 'Banco de la Bahía',
      holder: 'PH Vista del Mar',
      accountNumber: '04-01-000123',
      accountType: 'Corriente',
      idNumber: 'RUC 155620',
      notes: 'Enviar comprobante por la app',
    },
  });
  const second = properties.add({
    name: 'Edificio Los Almendros',
    address: 'Vía Argentina, El Cangrejo',
    city: 'Ciudad de Panamá',
    country: 'Panamá',
    phone: '+507 223-1187',
    email: 'losalmendros@telqa.example',
    isActive: true,
    settings: { maxAdvanceReservationDays: 30, allowBrokerListings: true },
  });
  // Nobody has ever belonged to it: the operator may delete it.
  properties.add({
    name: 'PH Costa Serena',
    address: 'Costa del Este, avenida Centenario',
    city: 'Ciudad de Panamá',
    country: 'Panamá',
    isActive: false,
    settings: { maxAdvanceReservationDays: 30, allowBrokerListings: true },
  });

  // Keys join tower, floor and door, as in "A-5B". Demo people and notices look units up by these
  // keys, so a new format has to change there too. The stored `number` is only "5B" and occurs
  // once in each tower.
  const byName: Record<string, StoredUnit> = {};
  for (const tower of ['A', 'B']) {
    for (const floor of [1, 2, 3, 4, 5]) {
      for (const door of ['A', 'B', 'C', 'D']) {
        // Doors A and B are the larger ones, C and D the smaller; both pay 2 per square metre: 236
        // for 118, 172 for 86.
        byName[`${tower}-${floor}${door}`] = units.add({
          propertyId: building._id,
          tower,
          floor: String(floor),
          number: `${floor}${door}`,
          area: door < 'C' ? 118 : 86,
          maintenanceFee: door < 'C' ? 236 : 172,
        });
      }
    }
  }
  // The floor is the number's first character, "3" for "302", which holds only below the tenth
  // floor. These units have no tower and stay out of the returned map.
  for (const number of ['101', '102', '201', '202', '301', '302']) {
    units.add({ propertyId: second._id, floor: number[0], number, area: 74, maintenanceFee: 95 });
  }
  return { building, second, units: byName };
}
