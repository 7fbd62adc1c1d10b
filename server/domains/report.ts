/*
 * Lists a building's reports for those who oversee them and for whoever sent them, and counts the
 * ones with news. The routes start from `reportsOf`, which narrows to the user's building and
 * sorts newest first, and then filter. `seenBy` is the shared state behind the count: an open
 * report is news to a person until their id is in it.
 */
import { ReportCategory, ReportStatus } from '../../src/api/enums';
import type { Report } from '../../src/api/records';
import {
  DAY,
  domain,
  flag,
  HOUR,
  newest,
  oneOf,
  only,
  optional,
  table,
  type Me,
  type Store,
  type Stored,
} from '../domain';

export type StoredReport = Omit<Stored<Report>, 'messages'> & {
  propertyId: string;
  takenAt?: string;
  closedAt?: string;
  /** Who has seen the latest of it. */
  seenBy: string[];
};

export const reportTable = table<StoredReport>(({ building, people, units, clock }) => {
  // `hours` is the age of the report: 30 puts `createdAt` 30 hours before the clock's time, and
  // `24 * 9` puts it nine days back.
  const from = (person: 'resident' | 'owner' | 'neighbor' | 'director', unit: string, hours: number) => ({
    propertyId: building._id,
    reporterId: people[person]._id,
    unitId: units[unit]._id,
    createdAt: clock.iso(-hours * HOUR),
  });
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
      takenAt: clock.iso(-8 * DAY),
      description: 'La cámara del estacionamiento del nivel 2 no graba.',
      seenBy: [people.director._id, people.admin._id, people.guard._id],
    },
    {
      ...from('owner', 'A-5B', 24 * 20),
      category: 'OTRA_SITUACION',
      status: 'RESUELTO',
      description: 'Bicicletas abandonadas en el depósito.',
      closedAt: clock.iso(-2 * HOUR),
      seenBy: [people.owner._id, people.admin._id, people.guard._id],
    },
  ];
});

/**
 * News depends on this too: once a report leaves these two statuses, it stops counting, seen or
 * not.
 */
export const isOpen = ({ status }: Pick<Report, 'status'>) => status === 'ABIERTO' || status === 'EN_PROCESO';

/** A building's reports, newest first. */
const reportsOf = (store: Store, propertyId: string) => newest(store.table(reportTable).of(propertyId), 'createdAt');

/** Open reports with something that this person has yet to see. Owners on the board have no tab for the others'. */
export function reportsWithNews(store: Store, user: Me): StoredReport[] {
  const seesAll = ['ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'].includes(user.role);
  return reportsOf(store, user.propertyId).filter(
    (each) => (seesAll || each.reporterId === user._id) && isOpen(each) && !each.seenBy.includes(user._id),
  );
}

export const report = domain(({ store, embed }) => {
  // `seenBy` is left out, so a response doesn't tell who has read the report.
  const show = ({ seenBy, ...each }: StoredReport) => embed(each, 'reporterId', 'unitId');
  // Checks the status once and returns the filter to apply to each report. `ACTIVE` is no stored
  // status but covers both open ones; without a status, everything passes.
  const hasStatus = (wanted?: string) => {
    const status = optional(wanted, oneOf, ['ACTIVE', ...Object.values(ReportStatus)], 'estado');
    return (each: StoredReport) => !status || (status === 'ACTIVE' ? isOpen(each) : each.status === status);
  };

  return {
    'GET /reports/all': only(['ADMIN', 'SECURITY', 'BOARD', 'SUPER_ADMIN'], ({ user, query }) => {
      // The filters add up. `isUrgent` only narrows when set: otherwise urgent and other reports
      // both pass.
      const category = optional(query.category, oneOf, ReportCategory, 'categoría');
      return {
        reports: reportsOf(store, user.propertyId)
          .filter(hasStatus(query.status))
          .filter((each) => (!category || each.category === category) && (!flag(query.isUrgent) || each.isUrgent))
          .map(show),
      };
    }),
    'GET /reports/my-reports': ({ user, query }) => ({
      reports: reportsOf(store, user.propertyId)
        .filter((each) => each.reporterId === user._id)
        .filter(hasStatus(query.status))
        .map(show),
    }),
    'GET /reports/unread-count': ({ user }) => {
      // In the demo rows, `people.guard` with the role SECURITY has 2: the elevator and the leak.
      // They have seen the camera report, and the bicycles are resolved. The newest comes first,
      // so `latestReportId` is the elevator's, and it is undefined when there is no news.
      const news = reportsWithNews(store, user);
      return { count: news.length, latestReportId: news[0]?._id };
    },
  };
});
