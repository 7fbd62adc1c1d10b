/*
 * Builds the warnings and fines of the demo building, at stages from just issued to closed. Each
 * is written as a short `Matter`, with unit and person names and ages counted back from now, and
 * `measure` turns it into a stored record with ids and dates. Because all dates come from the
 * demo's clock, the cases keep their stage whenever the demo starts. Sample files are stored while
 * the list is being built.
 */
import type { BallotChoice, Expediente } from '@/api/expediente';
import { DAY, HOUR, type New } from '../../domain';
import { document, picture, type Demo, type DemoPerson } from '../../demo';
import type { StoredExpediente } from './records';

/**
 * The status is written by hand and not worked out from the rest, so the defence, ballots and
 * resolution given must agree with it.
 */
interface Matter extends Pick<Expediente, 'status' | 'title' | 'body' | 'amount'> {
  unit: string;
  /** Hours since it was issued. */
  ago: number;
  /** The last day for a defence, in days from today; negative if it is over. */
  lastDay: number;
  /**
   * Residents who may read it besides those entitled anyway; their names become ids.
   */
  sharedWith?: DemoPerson[];
  /**
   * `ago` is in hours, like the one above. `late` isn't derived from `lastDay`, so the two have to
   * be kept consistent by hand.
   */
  defence?: { ago: number; text: string; late?: boolean; fileUrl?: string };
  ballots?: [DemoPerson, BallotChoice][];
  resolved?: { resolution: Expediente['resolution']; ago: number; note?: string };
  fileUrl?: string;
}

/** A photo of an elevator's wall with a long scratch. */
const scratch = () =>
  picture(300, 300, (x, y) => {
    // The scratch runs down to the right, from a height of about 0.28 at x = 0.15 to 0.67 at x =
    // 0.85, with a slight ripple from the sine. Being 0.012 thick on either side, it is some 7 of
    // the 300 pixels high.
    const line = 0.2 + 0.55 * x + 0.02 * Math.sin(x * 30);
    if (x > 0.15 && x < 0.85 && Math.abs(y - line) < 0.012) return [236, 232, 224];
    // The wall is a plain grey-brown that gets a little lighter as y grows.
    return [132 + 30 * y, 126 + 30 * y, 120 + 30 * y];
  });

export function demoExpedientes({ building, people, units, clock, uploads }: Demo): New<StoredExpediente>[] {
  // The amount decides the kind: 75 gives a MULTA, and none gives a LLAMADO with an amount of 0.
  // `rest` is spread first so that the amount set after it replaces a missing one. The deadline is
  // stored as the start of the last day, though that whole day still counts. Without a resolution,
  // its four fields are left out altogether.
  const measure = ({ unit, ago, lastDay, sharedWith = [], defence, ballots = [], resolved, ...rest }: Matter) => ({
    ...rest,
    type: rest.amount ? ('MULTA' as const) : ('LLAMADO' as const),
    amount: rest.amount ?? 0,
    propertyId: building._id,
    unitId: units[unit]._id,
    issuedBy: people.admin._id,
    createdAt: clock.iso(-ago * HOUR),
    descargoDeadline: clock.at(lastDay, '00:00'),
    recipientResidentIds: sharedWith.map((name) => people[name]._id),
    descargo: defence && {
      text: defence.text,
      fileUrl: defence.fileUrl,
      submittedAt: clock.iso(-defence.ago * HOUR),
      late: !!defence.late,
    },
    ballots: ballots.map(([name, choice]) => ({ voterId: people[name]._id, choice })),
    ...(resolved && {
      resolution: resolved.resolution,
      resolutionNote: resolved.note,
      resolvedBy: people.admin._id,
      resolvedAt: clock.iso(-resolved.ago * HOUR),
    }),
  });
  // Turns days into the hours that `ago` expects: `days(4)` is 96. `lastDay` is already in days
  // and must not go through it.
  const days = (count: number) => (count * DAY) / HOUR;

  // The last day is about five days after the issue in each case: issued 33 days ago, it was 28
  // days ago. A defence from 31 days ago is then in time, while one sent 7 hours ago, for a last
  // day 8 days back, is marked late. Keep these relations when changing an age.
  return [
    measure({
      unit: 'A-2D',
      ago: 5,
      lastDay: 5,
      status: 'EMITIDO',
      title: 'Mudanza sin aviso',
      body: 'La mudanza ocupó el ascensor un sábado por la tarde, sin reserva y sin proteger las paredes.\n\nMedida correctiva: multa de $75.00.',
      amount: 75,
    }),
    measure({
      unit: 'B-2C',
      ago: days(4),
      lastDay: 1,
      status: 'EMITIDO',
      title: 'Ruido después de las 23:00',
      body: 'Los vecinos oyeron música hasta la madrugada del sábado. Garita llamó dos veces.\n\nMedida correctiva: llamado de atención formal.',
    }),
    measure({
      unit: 'B-1B',
      ago: days(9),
      lastDay: -4,
      status: 'EMITIDO',
      title: 'Basura en el pasillo',
      body: 'Las bolsas quedaron tres días frente a la puerta del cuarto de basura.',
    }),
    measure({
      unit: 'A-5A',
      ago: days(8),
      lastDay: -3,
      status: 'EN_VOTACION',
      title: 'Daño en la pared del ascensor',
      body: 'Un mueble rayó la pared del ascensor de la torre A. La reparación cuesta $120.00.',
      amount: 120,
      fileUrl: uploads.keep(document('Cotización: pared del ascensor, $120.00'), 'Cotización.pdf').url,
      defence: {
        ago: days(5),
        text: 'La raya ya estaba. Tengo una foto de la semana anterior a la mudanza.',
        fileUrl: uploads.keep(scratch, 'Pared.png').url,
      },
      ballots: [['board', 'ACCEPT']],
    }),
    measure({
      unit: 'B-4D',
      ago: days(13),
      lastDay: -8,
      status: 'EN_VOTACION',
      title: 'Uso de la piscina fuera de horario',
      body: 'Cuatro personas usaron la piscina a las dos de la mañana.',
      amount: 50,
      defence: {
        ago: 7,
        late: true,
        text: 'Estuve de viaje y no vi el aviso. Eran mis sobrinos; ya hablé con ellos.',
      },
      ballots: [
        ['board', 'REJECT'],
        ['director', 'REJECT'],
      ],
    }),
    measure({
      unit: 'A-5B',
      ago: days(33),
      lastDay: -28,
      status: 'RESUELTO',
      title: 'Bicicleta en la escalera de emergencia',
      body: 'La escalera debe quedar libre en todo momento.',
      sharedWith: ['resident'],
      defence: { ago: days(31), text: 'La bicicleta no es nuestra: es roja y la nuestra es negra.' },
      ballots: [
        ['board', 'ACCEPT'],
        ['treasurer', 'ACCEPT'],
        ['director', 'REJECT'],
      ],
      resolved: { resolution: 'ACCEPTED', ago: days(26), note: 'La cámara muestra que la dejó una visita del 5C.' },
    }),
    measure({
      unit: 'A-3A',
      ago: days(61),
      lastDay: -56,
      status: 'RESUELTO',
      title: 'Auto en un puesto ajeno',
      body: 'El auto ocupó dos noches el puesto 41, que es de otra unidad.',
      amount: 40,
      defence: { ago: days(58), text: 'Mi puesto estaba mojado por la filtración.' },
      ballots: [
        ['board', 'REJECT'],
        ['treasurer', 'REJECT'],
      ],
      resolved: { resolution: 'REJECTED', ago: days(50) },
    }),
    measure({
      unit: 'B-5A',
      ago: days(96),
      lastDay: -91,
      status: 'CERRADO',
      title: 'Obra en día feriado',
      body: 'Se trabajó con taladro un día feriado.',
    }),
  ];
}
