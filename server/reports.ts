/*
 * Seeds a building's reports and answers the requests that list them or count the unread ones.
 * Both lists start from the reports of the user's current building, newest first, narrow them by
 * the query, and pass each through `show` on its way out. The unread count instead builds on
 * `reportsWithNews`, which leaves out closed reports and those whose `seenBy` has the user.
 */
import type { Report } from '../src/api/records';
import { domain, only, table, type Me, type Stored } from './domain';
import type { Store } from './store';

export type StoredReport = Omit<Stored<Report>, 'messages'> & {
  propertyId: string;
  createdBy: string;
  unitId?: string;
  takenAt?: string;
  closedAt?: string;
  /** Who has seen the latest of it. */
  seenBy: string[];
};

export const reportTable = table<StoredReport>('reports', ({ building, people, units, clock }) => {
  // `hours` counts back from the clock: 3 becomes an offset of -10,800,000 ms, and 24 * 9 is nine
  // days ago.
  const from = (person: 'resident' | 'owner' | 'neighbor' | 'director', unit: string, hours: number) => ({
    propertyId: building._id,
    createdBy: people[person]._id,
    unitId: units[unit]._id,
    createdAt: clock.iso(-hours * 3_600_000),
  });
  // As seeded, two reports are news to the admin: the third already has them in `seenBy`, and the
  // last is closed. The lift is the latest of the two, at 3 hours against 30.
  return [
    {
      ...from('resident', 'A-5B', 3),
      category: 'REPORTE_EQUIPO',
      status: 'ABIERTO',
      isUrgent: true,
      description: 'El ascensor de la torre A se detiene entre el piso 3 y el 4.',
      seenBy: [people.resident._id],
    },
    {
      ...from('neighbor', 'A-5A', 30),
      category: 'REPORTE_MANTENIMIENTO',
      status: 'ABIERTO',
      description: 'Hay una filtración en el techo del pasillo, frente al 5A.',
      seenBy: [people.neighbor._id],
    },
    {
      ...from('director', 'A-3A', 24 * 9),
      category: 'SEGURIDAD',
      status: 'EN_PROCESO',
      takenAt: clock.iso(-24 * 8 * 3_600_000),
      description: 'La cámara del estacionamiento del nivel 2 no graba.',
      seenBy: [people.director._id, people.admin._id, people.guard._id],
    },
    {
      ...from('owner', 'A-5B', 24 * 20),
      category: 'OTRA_SITUACION',
      status: 'RESUELTO',
      description: 'Bicicletas abandonadas en el depósito.',
      closedAt: clock.iso(-2 * 3_600_000),
      seenBy: [people.owner._id, people.admin._id, people.guard._id],
    },
  ];
});

export const isOpen = ({ status }: Pick<Report, 'status'>) => status === 'ABIERTO' || status === 'EN_PROCESO';

const byNewest = (a: StoredReport, b: StoredReport) => b.createdAt.localeCompare(a.createdAt);
const canSeeAll = (user: Me) => ['ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'].includes(user.role);

/** Reports with something that this person has yet to see, newest first. */
export const reportsWithNews = (store: Store, user: Me) =>
  store
    .table(reportTable)
    .of(user.propertyId)
    .filter(
      (each) => (canSeeAll(user) || each.createdBy === user._id) && isOpen(each) && !each.seenBy.includes(user._id),
    )
    .sort(byNewest);

export const reports = domain(({ store, embed }) => {
  const all = (user: Me) => store.table(reportTable).of(user.propertyId).sort(byNewest);
  // `seenBy` stays on the server, so a response doesn't tell who has read a report.
  const show = ({ seenBy, ...each }: StoredReport) => embed(each, 'createdBy', 'unitId');
  // Without a status everything fits. 'ACTIVE' stands for both open ones, so it keeps three of the
  // four seeded reports; another value must match exactly, and an unknown one gives an empty list.
  const fits = (status?: string) => (each: StoredReport) =>
    !status || (status === 'ACTIVE' ? isOpen(each) : each.status === status);

  return {
    'GET /reports/all': only(['ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => ({
      reports: all(user)
        .filter(fits(query.status))
        .filter((each) => !query.category || each.category === query.category)
        .filter((each) => query.isUrgent !== 'true' || each.isUrgent)
        .map(show),
    })),
    'GET /reports/my-reports': ({ user, query }) => ({
      reports: all(user)
        .filter((each) => each.createdBy === user._id)
        .filter(fits(query.status))
        .map(show),
    }),
    'GET /reports/unread-count': ({ user }) => {
      // Sorted newest first, so the first is the latest; without news its id is undefined.
      const news = reportsWithNews(store, user);
      return { count: news.length, latestReportId: news[0]?._id };
    },
  };
});
