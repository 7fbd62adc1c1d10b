/*
 * Keeps the list of companies that serve a building and lets managers read and edit it. Creating
 * and changing both pass the request body through `fieldsOf`, so they share the same fields and
 * limits. The building comes from the signed-in user, and an existing provider is looked up with
 * that user before it is changed or removed.
 */
import type { Provider } from '@/api/providers';
import {
  anyText,
  domain,
  email,
  flag,
  list,
  MANAGERS,
  onlyRole,
  optional,
  record,
  table,
  text,
  type New,
} from '../domain';
import { activityTable } from './adminActivity/activities';

type StoredProvider = Provider & { propertyId: string };

/** Companies that work for the building, with their contacts. */
export const providerTable = table<StoredProvider>(({ building }) => {
  // Turns short tuples into full rows. A contact given without an e-mail gets a default, so
  // `email` is a string in each demo contact.
  const provider = (
    name: string,
    service: string,
    periodicity: string,
    hasContract: boolean,
    contacts: [name: string, phone: string, email?: string][],
    notes = '',
  ): New<StoredProvider> => ({
    propertyId: building._id,
    name,
    service,
    periodicity,
    hasContract,
    notes,
    contacts: contacts.map(([name, phone, email = '']) => ({ name, phone, email })),
  });
  return [
    provider(
      'Ascensores del Istmo',
      'Ascensores',
      'Mensual',
      true,
      [
        ['Ernesto Vega', '+507 6655-0142', 'evega@ascensoresistmo.example'],
        ['Emergencias 24 horas', '+507 226-0911'],
      ],
      'El contrato cubre repuestos menores.',
    ),
    provider('Aseo Total', 'Limpieza de áreas comunes', 'Diario', true, [['Milagros Cedeño', '6712-3390']]),
    provider('Fumigadora Tropical', 'Fumigación', 'Cada 3 meses', true, [['', '+507 391-2204']]),
    provider('Jardines de Clayton', 'Jardinería', 'Quincenal', false, [
      ['Oficina', '', 'hola@jardinesclayton.example'],
      ['Abdiel Rodríguez', '6540-8815'],
    ]),
    provider('Plomería Rápida', 'Plomería', 'A demanda', false, [['Tomás Jaén', '6981-4402']]),
    provider('Seguros La Bahía', 'Póliza de incendio', 'Anual', true, []),
  ];
});

export const providers = domain(({ store }) => {
  const providers = store.table(providerTable);
  // The result holds all the editable fields, so a change hands over the complete set, with the
  // whole contact list, rather than only what differs. `propertyId` isn't among them, so a body
  // can't move a provider to another building.
  const fieldsOf = (body: Record<string, unknown>) => ({
    name: text(body.name, 'nombre', 200),
    service: anyText(body.service, 'servicio', 200),
    hasContract: flag(body.hasContract),
    periodicity: anyText(body.periodicity, 'periodicidad', 200),
    notes: anyText(body.notes, 'notas'),
    contacts: list(body.contacts, record, 'contactos', 50)
      .map((contact) => ({
        name: anyText(contact.name, 'contacto', 200),
        phone: anyText(contact.phone, 'teléfono', 50),
        email: optional(contact.email, email) ?? '',
      }))
      .filter(({ name, phone, email }) => name || phone || email), // the form also sends an empty one
  });
  // The list is sorted by Spanish collation, which keeps an initial "Á" next to "A" instead of
  // after "Z".
  return {
    'GET /providers': onlyRole(MANAGERS, ({ user }) => ({
      providers: providers.of(user.propertyId).sort((a, b) => a.name.localeCompare(b.name, 'es')),
    })),
    'POST /providers': onlyRole(MANAGERS, ({ user, body }) => {
      const { propertyId, _id: actorId } = user;
      const provider = providers.add({ ...fieldsOf(body), propertyId });
      // The entry stores the name itself, so it stays readable without looking the provider up.
      store.table(activityTable).add({ propertyId, actorId, type: 'PROVIDER_ADDED', meta: { name: provider.name } });
      return { provider };
    }),
    'PATCH /providers/:id': onlyRole(MANAGERS, ({ user, params, body }) => ({
      provider: providers.change(providers.need(params.id, user), fieldsOf(body)),
    })),
    'DELETE /providers/:id': onlyRole(
      MANAGERS,
      ({ user, params }) => void providers.remove(providers.need(params.id, user)),
    ),
  };
});
