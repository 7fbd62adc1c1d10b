/*
 * Builds the sample conversations for the chat table, with a few generated attachments. Short
 * talks repeat day after day to fill one long thread, while the other chats are written out
 * singly. Times are counted back from the clock, so the data looks recent whenever it is made.
 * From records.ts, which imports this code to make its table, it takes types alone, so the two
 * form no import circle at run time.
 */
import { DAY, HOUR, MINUTE, newId, type New, type Person } from '../../domain';
import { document, picture, type Demo } from '../../demo';
import type { StoredChat, StoredMessage } from './records';

type Line = [from: 'guard' | 'resident', content: string, file?: 'parcel' | 'gate' | 'permit'];

/** Conversations between a tenant and the guards, repeated to fill a long chat. */
const TALKS: Line[][] = [
  [
    ['guard', 'Buenas tardes, le dejaron un sobre en recepción.'],
    ['resident', 'Gracias, bajo en un rato.'],
    ['guard', 'Aquí se lo guardo.'],
  ],
  [
    ['resident', 'Hola, hoy viene el técnico del aire como a las 2.'],
    ['guard', 'Entendido. ¿Trae vehículo?'],
    ['resident', 'Sí, una van blanca.'],
    ['guard', 'Le abro por el estacionamiento de visitas.'],
    ['resident', 'Perfecto, mil gracias 🙏'],
  ],
  [
    ['guard', 'Llegó una caja grande para el 5B. ¿Es suya?', 'parcel'],
    ['resident', '¡Sí! Es el escritorio. ¿Puedo pedirle el carrito?'],
    ['guard', 'Claro, está libre hasta las 6.'],
  ],
  [
    ['resident', '¿Saben por qué no hay agua en la torre A?'],
    ['guard', 'Están cambiando una válvula. Vuelve en una hora, más o menos.'],
    ['resident', 'Ok, gracias por avisar.'],
    ['guard', 'Ya quedó. Si le sale turbia, déjela correr un momento.'],
  ],
  [
    ['guard', 'Su vehículo quedó con las luces encendidas.'],
    ['resident', 'Uy, voy bajando. ¡Gracias!'],
  ],
  [
    ['resident', 'Mañana me mudan unos muebles. Les mando el permiso.', 'permit'],
    ['guard', 'Recibido. El ascensor de carga queda apartado de 9 a 12.'],
    ['resident', '¿Hay que protegerlo con algo?'],
    ['guard', 'Nosotros ponemos las mantas.'],
    ['resident', 'Excelente.'],
  ],
  [
    ['resident', 'El portón de la calle 48 se quedó abierto.', 'gate'],
    ['guard', 'Lo estoy viendo. Ya va alguien.'],
    ['guard', 'Cerrado. Era el sensor.'],
  ],
];

/**
 * Blends two colours channel by channel: a share of 0 gives the first, 1 the second. Half-way down
 * the box, [196, 150, 98] and [150, 108, 66] give [173, 129, 82].
 */
const mix = (one: number[], other: number[], share: number) =>
  one.map((part, at) => Math.round(part * (1 - share) + other[at] * share)) as [number, number, number];

/** A photo of a cardboard box on the floor. */
const parcel = () =>
  picture(360, 270, (x, y) => {
    const isBox = x > 0.22 && x < 0.78 && y > 0.25 && y < 0.85;
    // The strip from 0.46 to 0.54 of the width has to be tested before the box, whose colour would
    // otherwise cover it.
    if (isBox && Math.abs(x - 0.5) < 0.04) return [226, 205, 160];
    if (isBox) return mix([196, 150, 98], [150, 108, 66], y);
    return y > 0.7 ? mix([150, 152, 160], [96, 98, 108], y) : mix([222, 220, 212], [190, 188, 182], y);
  });

/** A photo of a gate against the evening sky. */
const gate = () =>
  picture(270, 360, (x, y) => {
    // Twelve bars, one for each twelfth of the width, filling its first 18%: about 4 of 22.5
    // pixels.
    if (y > 0.3 && y < 0.88 && (x * 12) % 1 < 0.18) return [38, 42, 54];
    return y > 0.88 ? [70, 72, 80] : mix([58, 74, 120], [240, 166, 110], y);
  });

/** How many messages the long chat has. */
const LONG = 200;

export function demoChats({ building, people, units, clock, uploads }: Demo): New<StoredChat>[] {
  const { resident, owner, guard, admin, board, neighbor } = people;
  const files = {
    parcel: uploads.keep(parcel, 'Caja en recepción.png'),
    gate: uploads.keep(gate, 'Portón.png'),
    permit: uploads.keep(document('Permiso de mudanza: Torre A, 5B'), 'Permiso de mudanza.pdf'),
  };
  // `ago` is a distance into the past, so a larger one means an older message. The sender counts
  // as a reader from the start; a read message was seen by the other person a minute after it was
  // sent.
  const message = (from: Person, to: Person, ago: number, content: string, isRead: boolean): StoredMessage => ({
    _id: newId(),
    senderId: from._id,
    content,
    media: [],
    sentAt: clock.iso(-ago),
    readBy: isRead ? [from._id, to._id] : [from._id],
    readAt: isRead ? clock.iso(-ago + MINUTE) : undefined,
  });
  // Needs at least one message, since the first one dates the chat. `fields` is spread last, so it
  // wins over the defaults.
  const chat = (
    fields: Pick<StoredChat, 'participants' | 'messages'> & Partial<StoredChat>,
    unit?: string,
  ): New<StoredChat> => ({
    propertyId: building._id,
    relatedUnitId: unit && units[unit]._id,
    reportedBy: [],
    createdAt: fields.messages[0].sentAt,
    ...fields,
  });

  // The talks have 25 lines together, so 199 lines end at the second line of the seventh talk, on
  // day 55. One place is left for the unread message added below.
  const everyday = Array.from({ length: LONG }, (_, at) => TALKS[at % TALKS.length])
    .flatMap((talk, day) => talk.map((line, at) => ({ line, day, at })))
    .slice(0, LONG - 1);
  const lastDay = everyday.at(-1)!.day;
  const long = everyday.map(({ line: [from, content, file], day, at }) => {
    const [sender, other] = from === 'guard' ? [guard, resident] : [resident, guard];
    // Talks lie about a day apart, shifted by -1 to 3 hours, with four minutes between lines. With
    // `lastDay` at 55, the first line is 56 days less an hour old and the last one 22 hours and 56
    // minutes. The array must stay in order of time, because its last element is taken for the
    // latest message.
    const ago = (lastDay - day + 1) * DAY + ((day % 5) - 1) * HOUR - at * 4 * MINUTE;
    return { ...message(sender, other, ago, content, true), media: file ? [files[file]] : [] };
  });
  long.push(message(guard, resident, HOUR, 'Buenas, llegó un repartidor con un pedido para usted.', false));

  return [
    chat({ participants: [resident._id, guard._id], messages: long }, 'A-5B'),
    chat(
      {
        participants: [owner._id, guard._id],
        messages: [
          message(owner, guard, 6 * HOUR, 'Hoy espero a dos personas en la cancha.', false),
          message(owner, guard, 6 * HOUR - MINUTE, 'Vienen a pie.', false),
        ],
      },
      'A-5B',
    ),
    chat(
      {
        participants: [owner._id],
        sharedWithRole: 'ADMIN',
        subject: 'Recibo de mantenimiento',
        messages: [message(owner, admin, 4 * HOUR, '¿Ya está el recibo de este mes?', false)],
      },
      'A-5B',
    ),
    chat(
      {
        participants: [board._id],
        sharedWithRole: 'ADMIN',
        messages: [message(admin, board, 20 * HOUR, 'Les dejé el informe de la bomba de agua.', false)],
      },
      'B-5A',
    ),
    chat({
      participants: [neighbor._id, owner._id],
      messages: [
        message(neighbor, owner, 73 * HOUR, '¿Le molesta si dejo la bicicleta en el pasillo hasta mañana?', true),
        message(owner, neighbor, 3 * DAY, 'Para nada, vecina.', true),
      ],
    }),
  ];
}
