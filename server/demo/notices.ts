/*
 * Builds the demo inboxes of four people from short rows of hours ago, type, texts and data. It
 * first looks up the records that notices should open, since their ids are known only once the
 * store holds them; then `inbox` turns each person's rows into stored notices. All times count
 * back from the server's clock.
 */
import type { NotificationData } from '@/api/notifications';
import { DAY, HOUR, type New } from '../domain';
import { monthlyStatements, noticeOf } from '../domains/accountStatement';
import { expedienteTable } from '../domains/expediente/records';
import { publishedStatements } from '../domains/financialStatement';
import { reportTable } from '../domains/report';
import { topicTable } from '../domains/topics';
import type { StoredNotice } from '../notices';
import type { Demo, DemoPerson } from './index';

/** Inboxes as they look after some weeks in the building; the owner's fills more than one page. */
export function demoNotices({ store, people, units, building, clock }: Demo): New<StoredNotice>[] {
  const { resident } = people;
  // Records are found by what they contain. Without a match the id stays undefined and the notice
  // is still made, just with nothing to point to.
  const reportId = store.table(reportTable).find((each) => each.reporterId === resident._id)?._id;
  const topicId = store.table(topicTable).find((each) => each.audience === 'PUBLIC')?._id;
  const boardTopicId = store.table(topicTable).find((each) => each.audience === 'BOARD')?._id;
  const fine = store.table(expedienteTable).find(({ unitId }) => unitId === units['A-2D']._id);
  const financialStatementId = publishedStatements(store, building._id)[0]?._id;

  const [statement] = monthlyStatements(store, building._id);
  // The two units are the ones `demoPeople` gives the owner. Title and message come from the
  // domain's own function, so the demo shows its wording and not a copy of it.
  const standing = noticeOf(store, statement)([units['A-5B']._id, units['B-2C']._id]);

  // Hours may be fractions: 0.4 is 24 minutes ago.
  type Row = [hoursAgo: number, type: string, title: string, message: string, data?: NotificationData];
  // The first `unread` rows become the unread ones, so rows must be listed from newest to oldest;
  // otherwise an old notice would show as unread above newer ones already read. With 3, positions
  // 0 to 2 are unread.
  const inbox = (person: DemoPerson, unread: number, rows: Row[]) =>
    rows.map(([hoursAgo, type, title, message, data], at) => ({
      userId: people[person]._id,
      propertyId: building._id,
      type,
      title,
      message,
      data,
      isRead: at >= unread,
      createdAt: clock.iso(-hoursAgo * HOUR),
    }));

  // Shared by two inboxes. It stands third of the resident's 3 unread and second of the owner's 2,
  // so it is unread in both.
  const topic: Row = [
    6,
    'TOPIC_MESSAGE',
    'Cambio de las luces de los pasillos',
    'Marisol Quintero escribió en el tema.',
    { topicId },
  ];
  // One a day, from 99 hours ago to 939, all older than the owner's other rows, the last of which
  // is 53 hours old. Positions 0, 3, 6 and so on are packages: 12 of the 36.
  const visits = Array.from({ length: 36 }, (_, at): Row => [
    (at + 4) * 24 + 3,
    at % 3 ? 'VISIT_CHECKED_IN' : 'PACKAGE_DELIVERED',
    at % 3 ? 'Llegó tu visita' : 'Paquete entregado',
    at % 3 ? 'Garita registró el ingreso.' : 'Lo retiraste en recepción.',
  ]);

  return [
    ...inbox('resident', 3, [
      [0.4, 'PACKAGE_ARRIVED', 'Llegó un paquete', 'Te espera en recepción.'],
      [2, 'REPORT_MESSAGE', 'Novedad en tu reporte', 'El técnico del ascensor viene esta tarde.', { reportId }],
      topic,
      [27, 'VISIT_CHECKED_IN', 'Llegó tu visita', 'Garita registró el ingreso.'],
      [49, 'RESERVATION_APPROVED', 'Reserva aprobada', 'Terraza BBQ es tuya.'],
      [(20 * DAY) / HOUR, 'AI_ANSWER', 'Respuesta a tu consulta', '¿Dónde dejo los muebles viejos?'],
    ]),
    ...inbox('owner', 2, [
      [1, 'ACCOUNT_STATEMENT', standing.title, standing.message],
      topic,
      [
        30,
        'FINANCIAL_STATEMENT',
        'Informe financiero publicado',
        'Revisa las cuentas del edificio.',
        { financialStatementId },
      ],
      [34, 'PAYMENT_REQUEST', 'Pago de mantenimiento', 'Mira la cuota de este mes y dónde pagarla.'],
      [53, 'RESERVATION_CREATED', 'Reserva enviada', 'Salón de fiestas espera la aprobación de la administración.'],
      ...visits,
    ]),
    ...inbox('director', 1, [
      [
        3,
        'TOPIC_CREATED',
        'Nuevo tema de la junta',
        'Propuestas para el contrato de limpieza',
        { topicId: boardTopicId },
      ],
      [26, 'PACKAGE_DELIVERED', 'Paquete entregado', 'Lo retiraste en recepción.'],
    ]),
    ...inbox('twohomes', 1, [
      [
        5,
        'EXPEDIENTE_ISSUED',
        'Recibiste una multa',
        'Mudanza sin aviso',
        { screen: 'ExpedienteDetail', expedienteId: fine?._id },
      ],
    ]),
  ];
}
