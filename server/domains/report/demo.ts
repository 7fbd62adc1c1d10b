/*
 * Builds the demo reports of a building from compact descriptions. Each `Matter` names people and
 * units by key and gives times as hours before now; the inner `report` turns these into ids,
 * timestamps, messages and kept photos. The topics must already be in their table, because a
 * linked report finds its topic by title and takes its status. Photos are drawn by code and handed
 * to `uploads.keep` as functions.
 */
import type { ReportCategory, ReportStatus } from '@/api/enums';
import { HOUR, newId, type New } from '../../domain';
import { picture, type Demo, type DemoPerson } from '../../demo';
import { topicTable } from '../topics/records';
import { TAKEN, type StoredReport } from './records';

/** A message; without a person, it is the system's. The text `TAKEN` gets the name of whoever took the report. */
type Line = [from: DemoPerson | null, hoursAgo: number, text: string];

/**
 * Times count backwards, so a larger number is earlier: `closedHoursAgo` has to be smaller than
 * `hoursAgo`. `lines` run from oldest to newest, since the last one by a person decides who has
 * seen the report.
 */
interface Matter {
  from: DemoPerson;
  unit: string;
  hoursAgo: number;
  category: ReportCategory;
  text: string;
  status?: ReportStatus;
  isUrgent?: boolean;
  photos?: [name: string, photo: () => Buffer][];
  lines?: Line[];
  /**
   * Required as soon as a line is `TAKEN`, because that message looks up this person without a
   * check.
   */
  takenBy?: DemoPerson;
  closedHoursAgo?: number;
  /** The title of the topic that handles it: its status is the report's. */
  topic?: string;
  /** Who has seen the latest message, besides whoever wrote it. */
  seenBy?: DemoPerson[];
}

/** A photo of a water stain on the ceiling. */
const stain = (size: number) =>
  picture(360, 270, (x, y) => {
    if (y > 0.62) return [176 - 40 * y, 168 - 40 * y, 150 - 40 * y];
    // The vertical distance counts 1.6 times, which makes the stain wider than tall, and the waves
    // shift the distance by up to 0.03 so that its edge is uneven.
    const distance = Math.hypot(x - 0.35, (y - 0.25) * 1.6) + 0.03 * Math.sin(x * 40) * Math.cos(y * 31);
    // The outer 0.02 is a darker rim: with a size of 0.14, a distance of 0.13 falls on the rim,
    // 0.10 inside the stain and 0.15 on the clean ceiling.
    if (distance < size) return distance > size - 0.02 ? [146, 112, 66] : [204, 182, 138];
    return [232 - 20 * y, 230 - 20 * y, 222 - 20 * y];
  });

/** A photo of an elevator whose door doesn't close. */
const lift = () =>
  picture(270, 360, (x, y) => {
    // The frame is tested first, then the dark gap of the open door; what remains is the metal.
    if (x < 0.12 || x > 0.88 || y < 0.08) return [92, 84, 74];
    if (x > 0.46 && x < 0.6) return [24, 24, 30];
    // The metal gets lighter away from the middle: red is 150 at x 0.5 and 165 at x 0.2.
    return [150 + 50 * Math.abs(0.5 - x), 154 + 50 * Math.abs(0.5 - x), 160 + 50 * Math.abs(0.5 - x)];
  });

export function demoReports({ store, building, people, units, clock, uploads }: Demo): New<StoredReport>[] {
  // The first entry of `seenBy` is the last person who wrote, skipping system lines, or the
  // reporter if nobody did. For the camera report that is the director, followed by the admin and
  // the guard.
  const report = ({ from, unit, hoursAgo, text, status = 'ABIERTO', lines = [], ...matter }: Matter) => {
    const { category, isUrgent = false, photos = [], takenBy, closedHoursAgo, seenBy = [] } = matter;
    // The title must match exactly. Without a match the report is left unlinked and keeps its own
    // status, "ABIERTO" by default.
    const topic = matter.topic && store.table(topicTable).find(({ title }) => title === matter.topic);
    // `takenAt` falls one hour after the report: 216 hours ago gives -215 hours. The `TAKEN` lines
    // below use the same hour, written as `24 * 9 - 1`, so the message and the field agree.
    return {
      propertyId: building._id,
      reporterId: people[from]._id,
      unitId: units[unit]._id,
      createdAt: clock.iso(-hoursAgo * HOUR),
      category,
      isUrgent,
      description: text,
      status: topic ? topic.status : status,
      linkedTopicId: topic ? topic._id : null,
      media: photos.map(([name, photo]) => uploads.keep(photo, name)),
      messages: lines.map(([speaker, ago, content]) => ({
        _id: newId(),
        ...(speaker ? { senderId: people[speaker]._id } : { kind: 'SYSTEM' }),
        taker: content === TAKEN ? people[takenBy!]._id : undefined,
        content,
        media: [],
        sentAt: clock.iso(-ago * HOUR),
      })),
      takenBy: takenBy && people[takenBy]._id,
      takenAt: takenBy && clock.iso((1 - hoursAgo) * HOUR),
      closedAt: closedHoursAgo ? clock.iso(-closedHoursAgo * HOUR) : null,
      seenBy: [lines.findLast(([speaker]) => speaker)?.[0] ?? from, ...seenBy].map((name) => people[name]._id),
    };
  };

  // Rows go from newest to oldest. Those with a `topic` give no status, as the topic's replaces
  // it. `closedHoursAgo` repeats the time of the system line that ends the matter: 2 for the
  // bicycles, when they were resolved, and 720 for the treadmill, when it was closed, 24 hours
  // after being resolved.
  return [
    report({
      from: 'resident',
      unit: 'A-5B',
      hoursAgo: 3,
      category: 'REPORTE_EQUIPO',
      isUrgent: true,
      text: 'El ascensor de la torre A se detiene entre el piso 3 y el 4.',
      photos: [['Ascensor torre A.png', lift]],
      lines: [
        ['guard', 2.8, 'Ya puse el aviso en la puerta. ¿Hay alguien adentro?'],
        ['resident', 2.7, 'No, salimos todos. Gracias.'],
        ['admin', 2, 'El técnico del ascensor viene esta tarde.'],
      ],
    }),
    report({
      from: 'neighbor',
      unit: 'A-5A',
      hoursAgo: 30,
      category: 'REPORTE_MANTENIMIENTO',
      text: 'Hay una filtración en el techo del pasillo, frente al 5A. Ayer era una mancha pequeña y hoy ya gotea.',
      photos: [
        ['Ayer.png', () => stain(0.14)],
        ['Hoy.png', () => stain(0.27)],
      ],
    }),
    report({
      from: 'twohomes',
      unit: 'A-2D',
      hoursAgo: 52,
      category: 'INCIDENTE',
      text: 'Un camión de mudanza golpeó el muro del estacionamiento al salir.',
      topic: 'Reparación del muro del estacionamiento',
      lines: [[null, 50, 'La administración tomó el caso.']],
      seenBy: ['admin', 'guard', 'twohomes'],
    }),
    report({
      from: 'owner',
      unit: 'A-5B',
      hoursAgo: 24 * 3,
      category: 'REPORTE_MANTENIMIENTO',
      text: 'El pasillo del piso 5 lleva tres noches a oscuras.',
      topic: 'Cambio de las luces de los pasillos',
      lines: [
        [null, 24 * 2.1, 'La administración tomó el caso.'],
        ['admin', 24 * 2, 'Lo llevamos junto con el cambio de todas las luces.'],
      ],
      seenBy: ['owner', 'guard'],
    }),
    report({
      from: 'director',
      unit: 'A-3A',
      hoursAgo: 24 * 9,
      category: 'SEGURIDAD',
      status: 'EN_PROCESO',
      takenBy: 'guard',
      text: 'La cámara del estacionamiento del nivel 2 no graba.',
      lines: [
        [null, 24 * 9 - 1, TAKEN],
        ['guard', 24 * 8, 'Era el disco. El proveedor trae uno nuevo el lunes.'],
        ['director', 24 * 8 - 2, 'Perfecto, gracias.'],
      ],
      seenBy: ['admin', 'guard'],
    }),
    report({
      from: 'owner',
      unit: 'A-5B',
      hoursAgo: 24 * 20,
      category: 'OTRA_SITUACION',
      status: 'RESUELTO',
      takenBy: 'admin',
      closedHoursAgo: 2,
      text: 'Bicicletas abandonadas en el depósito.',
      lines: [
        [null, 24 * 20 - 1, TAKEN],
        ['admin', 24 * 5, 'Pusimos un aviso. Las que nadie reclame se donan el viernes.'],
        [null, 2, 'El reporte quedó resuelto.'],
      ],
      seenBy: ['owner', 'admin', 'guard'],
    }),
    report({
      from: 'board',
      unit: 'B-5A',
      hoursAgo: 24 * 34,
      category: 'REPORTE_EQUIPO',
      status: 'CERRADO',
      takenBy: 'guard2',
      closedHoursAgo: 24 * 30,
      text: 'La caminadora del gimnasio se apaga sola.',
      lines: [
        [null, 24 * 34 - 1, TAKEN],
        [null, 24 * 31, 'El reporte quedó resuelto.'],
        [null, 24 * 30, 'El reporte se cerró.'],
      ],
      seenBy: ['board', 'admin', 'guard'],
    }),
  ];
}
