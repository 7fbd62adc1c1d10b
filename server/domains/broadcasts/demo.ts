/*
 * Builds the demo announcements of both buildings, each made of two parts. `sent` works out
 * sender, time and recipients with their read times, and the entry adds words, style and
 * attachments. Linked events, assemblies and areas are looked up in their own tables instead of
 * having fixed ids. The cover picture is drawn by sunrise, which `picture` gets as a function.
 */
import type { TargetAudience } from '@/api/enums';
import { picture, sample, type Demo } from '../../demo';
import { DAY, HOUR, type New, type Person } from '../../domain';
import { assemblyTable } from '../assembly';
import { reservationTable } from '../reservations/records';
import { spaceTable } from '../spaces/records';
import { recipientsFor, type StoredBroadcast } from './records';

/** Announcements in every style; everybody has read the older ones. */
export function demoBroadcasts({ building, second, people, clock, store, uploads }: Demo): New<StoredBroadcast>[] {
  const known = new Set(Object.values(people).map((person) => person._id));
  const { admin, guard, neighbor } = people;

  /** Neighbors without a short name, who only fill the lists, have read everything. */
  const sent = (
    by: Person,
    hoursAgo: number,
    targetAudience: TargetAudience,
    readBy: 'everybody' | Person[] = [],
    propertyId = building._id,
  ) => {
    // Somebody has read it if everybody has, if they are not one of the named demo people, or if
    // they are listed.
    const isReader = (id: string) =>
      readBy === 'everybody' || !known.has(id) || readBy.some((person) => person._id === id);
    // The same values go to recipientsFor and into the record, so the recipients always fit the
    // audience and building shown.
    const from = { propertyId, targetAudience, senderId: by._id };
    // Read times are spread over the time since sending by position in the list. For 28 hours ago,
    // position 0 reads at the moment of sending and position 8 at 28 × 0.2 = 5.6 hours ago;
    // position 9 starts over. The factor never falls below 0.2, so no read time lies in the
    // future.
    return {
      ...from,
      senderRole: by === guard ? ('SECURITY' as const) : ('ADMIN' as const),
      createdAt: clock.iso(-hoursAgo * HOUR),
      recipients: recipientsFor(store, from).map((each, at) => ({
        ...each,
        readAt: isReader(each.userId) ? clock.iso(-hoursAgo * HOUR * (1 - (at % 9) / 10)) : undefined,
      })),
    };
  };
  // A name with no matching space adds nothing, so the list holds only ids that exist.
  const spaceIds = (...names: string[]) =>
    names.flatMap((name) => store.table(spaceTable).find((each) => each.name === name)?._id ?? []);
  // The fallback keeps refId a string when there is no open event; the assembly below is handled
  // alike.
  const classId = store.table(reservationTable).find((each) => each.isOpenEvent)?._id ?? '';
  const assemblyId = store.table(assemblyTable).find((each) => each.status === 'CONVENED')?._id ?? '';

  // `sent` takes hours, hence (3 * DAY) / HOUR, which is 72; the edit at 70 hours ago thus falls
  // two hours after the sending. The yoga date is turned from year-month-day into day/month, such
  // as 09/05, by reversing the parts and dropping the year.
  return [
    {
      ...sent(admin, 2, 'ALL', [neighbor]),
      title: 'Mañana sin agua de 9:00 a 12:00',
      content: 'Se limpiarán los tanques de reserva. Guarden el agua que necesiten.',
      priority: 'URGENT',
      style: 'alert',
      keyFacts: {
        when: 'Mañana, de 9:00 a. m. a 12:00 m.',
        where: 'Las dos torres',
        action: 'Guarda agua desde hoy',
        contact: 'Garita 6000-0000',
      },
    },
    {
      ...sent(guard, 5, 'OWNERS_RESIDENTS'),
      title: 'Portón del estacionamiento en modo manual',
      content: 'Hasta que llegue el técnico, la garita abre a mano. Anuncien su llegada.',
      priority: 'NORMAL',
      style: 'classic',
    },
    {
      ...sent(admin, 28, 'OWNERS_RESIDENTS', 'everybody'),
      title: 'Yoga para todos',
      content: 'Trae tu colchoneta y una botella de agua. No hace falta experiencia: Yadira enseña desde cero.',
      priority: 'NORMAL',
      style: 'celebration',
      keyFacts: {
        when: `${clock.day(1).split('-').reverse().slice(0, 2).join('/')}, 6:00 p. m.`,
        where: 'Sala de yoga',
      },
      coverUrl: uploads.keep(() => picture(480, 270, sunrise), 'amanecer.png').url,
      link: { kind: 'EVENT', refId: classId },
    },
    {
      ...sent(admin, 50, 'OWNERS', 'everybody'),
      title: 'Convocatoria a la asamblea ordinaria',
      content:
        'Se convoca a los propietarios a la asamblea ordinaria para aprobar el presupuesto del próximo año.\n\nQuien no pueda asistir puede dar un poder a otro propietario.',
      priority: 'NORMAL',
      style: 'official',
      keyFacts: { where: 'Salón de fiestas', action: 'Confirma tu asistencia' },
      link: { kind: 'ASSEMBLY', refId: assemblyId },
    },
    {
      ...sent(admin, (3 * DAY) / HOUR, 'ALL', 'everybody'),
      editedAt: clock.iso(-70 * HOUR),
      title: 'Nuevo horario de la piscina',
      content: 'Desde este mes abre de 6:00 a 21:00, también los domingos.',
      priority: 'NORMAL',
      style: 'classic',
      imageUrl: uploads.keep(sample('comunicado.png'), 'comunicado.png').url,
    },
    {
      ...sent(admin, (9 * DAY) / HOUR, 'ALL', 'everybody'),
      title: 'Fumigación de áreas comunes',
      content: 'El sábado por la mañana. Cierren ventanas y balcones.',
      priority: 'NORMAL',
      style: 'maintenance',
      keyFacts: { when: 'Sábado, de 8:00 a 11:00 a. m.', action: 'Cierra ventanas y balcones' },
      areaIds: spaceIds('Salón de fiestas', 'Terraza BBQ', 'Sala de yoga'),
    },
    {
      ...sent(people.twohomes, 26, 'ALL', [], second._id),
      title: 'Cambio de bombillos en escaleras',
      content: 'Esta semana se cambian los bombillos de todos los pisos.',
      priority: 'NORMAL',
      style: 'classic',
    },
  ];
}

/** A picture of the sun over the bay, for `picture`. */
function sunrise(x: number, y: number): [number, number, number] {
  // Distance from the sun's centre at (0.62, 0.58). The picture is 480 by 270, about 1.78 times as
  // wide as high, so x is stretched by that to keep the sun round.
  const far = Math.hypot((x - 0.62) * 1.78, y - 0.58);
  // The horizon lies at y = 0.62, with y growing downwards, and cuts off the lower part of the
  // disc.
  if (far < 0.12 && y < 0.62) return [255, 236, 179];
  // 1 at the centre, falling evenly to 0 at a distance of about 0.71; Math.max stops it from going
  // negative and darkening the colours beyond.
  const glow = Math.max(0, 1 - far * 1.4);
  if (y < 0.62) return [96 + 150 * glow, 60 + 110 * glow + 40 * y, 120 + 20 * glow];
  // Ripples run in horizontal bands, up to 6 steps lighter or darker right below the sun and
  // weaker to the sides: about 2.3 at the left edge.
  const wave = Math.sin(y * 160) * 6 * (1 - Math.abs(x - 0.62));
  // The water takes the same glow on a darker base. Red stays between 44 and 206 with the ripples
  // added, well inside 0 to 255.
  return [50 + 150 * glow + wave, 50 + 80 * glow + wave, 96 + 30 * glow];
}
