/*
 * Builds the topics that the demo building starts with, complete with messages, reactions, polls,
 * files and read receipts. Each topic is written as a short script whose times are hours before
 * the present and whose people are demo names. Two helpers inside `demoTopics` turn these scripts
 * into stored records: one makes a poll with its ballots, the other expands a whole topic and
 * works out who has read which message. The photos are drawn by formula, so they need no image
 * files.
 */
import type { Reaction } from '@/api/topics';
import { DAY, HOUR, MINUTE, newId, type New } from '../../domain';
import { document, picture, type Demo, type DemoPerson } from '../../demo';
import type { StoredTopic, StoredTopicMessage, StoredVote } from './records';

/**
 * The readers of a topic for the board. Read receipts are made for these people only, so someone
 * missing here never counts as having read such a topic.
 */
const BOARD: DemoPerson[] = ['admin', 'board', 'director', 'treasurer'];
const EVERYBODY: DemoPerson[] = [...BOARD, 'resident', 'owner', 'neighbor', 'twohomes'];

/**
 * One message in a topic's script. The same `ago` also dates its reactions and read receipts.
 */
interface Line {
  from: DemoPerson;
  /** In hours. */
  ago: number;
  /**
   * May be left out for a poll, whose question then becomes the content. With neither, the content
   * is an empty string.
   */
  text?: string;
  files?: StoredTopicMessage['media'];
  up?: DemoPerson[];
  down?: DemoPerson[];
  /**
   * The poll is stored with the topic, and this message points to it by id.
   */
  vote?: StoredVote;
}

/**
 * The script of one topic. The fields picked from the stored topic are copied as they are; the
 * others are converted by `topic` below.
 */
interface Matter extends Pick<StoredTopic, 'title' | 'description' | 'status' | 'category' | 'audience'> {
  from: DemoPerson;
  /** In hours. */
  ago: number;
  /**
   * Has to run from oldest to newest, because `unread` counts back from the end of this list.
   */
  lines: Line[];
  /** How many of the latest messages these people haven't read. */
  unread?: Partial<Record<DemoPerson, number>>;
  /**
   * Each entry is dated by its own number of hours before the present, not relative to the topic's
   * start.
   */
  updates?: [hoursAgo: number, text: string][];
  files?: StoredTopic['media'];
  sourceMail?: StoredTopic['sourceMail'];
}

/** A photo of a corridor; `light` goes up to 1. */
const corridor = (light: number) =>
  picture(360, 270, (x, y) => {
    // 0 in the middle of the picture and 1 at its edges, so the corridor seems to recede towards a
    // dark centre.
    const depth = Math.max(Math.abs(x - 0.5), Math.abs(y - 0.5)) * 2;
    // A narrow strip around the middle of the upper part, cut into stripes. One period is 1/14 of
    // the height, and only its first half is lit.
    const isLamp = Math.abs(x - 0.5) < 0.05 && y < 0.3 && (y * 14) % 1 < 0.5;
    // Lamps are equally bright in both photos. Elsewhere `light` sets how fast the walls brighten:
    // at the edge the shade is 30 + 150 = 180 with a light of 1, and 105 with 0.5. The centre
    // stays at 30 in both.
    const shade = isLamp ? 245 : 30 + 150 * depth * light;
    // Less green and still less blue than red gives the grey a warm tint.
    return [shade, shade * 0.96, shade * 0.86];
  });

/** A photo of a wall with a crack. */
const wall = () =>
  picture(360, 270, (x, y) => {
    // The horizontal position of the crack at this height. A wide wave and a smaller, quicker one
    // add up to at most 0.15, so the crack stays between 0.30 and 0.60 of the width.
    const crack = 0.45 + 0.12 * Math.sin(y * 9) + 0.03 * Math.sin(y * 41);
    if (Math.abs(x - crack) < 0.012) return [52, 48, 46];
    // The lowest 15% is the floor. Above it the wall darkens evenly downwards, its red going from
    // 186 at the top to about 160 where the floor begins.
    return y > 0.85 ? [96, 98, 104] : [186 - 30 * y, 180 - 30 * y, 168 - 30 * y];
  });

export function demoTopics({ building, people, units, clock, uploads }: Demo): New<StoredTopic>[] {
  // Each entry of `votes` is an option's label followed by the people who chose it, so a name
  // should stand in one entry at most. An entry with a label alone is an option without votes.
  const vote = (
    from: DemoPerson,
    question: string,
    votes: [option: string, ...from: DemoPerson[]][],
    isOpen = true,
  ) => {
    // The options get their ids first, since the ballots below refer to them by position.
    const options = votes.map(([label]) => ({ _id: newId(), label }));
    // The home each person votes for. `resident` and `owner` share A-5B. Someone not listed here,
    // such as `admin`, would cast a ballot without a unit.
    const unitOf: Partial<Record<DemoPerson, string>> = {
      resident: 'A-5B',
      owner: 'A-5B',
      director: 'A-3A',
      board: 'B-5A',
      treasurer: 'B-4D',
      twohomes: 'A-2D',
      neighbor: 'A-5A',
    };
    return {
      _id: newId(),
      question,
      status: isOpen ? 'OPEN' : 'CLOSED',
      createdBy: people[from]._id,
      options,
      ballots: votes.flatMap(([, ...voters], at) =>
        voters.map((name) => {
          const unit = unitOf[name];
          return { userId: people[name]._id, unitId: unit && units[unit]._id, optionId: options[at]._id };
        }),
      ),
    } satisfies StoredVote;
  };

  // Expands a script into a stored topic. What is left in `matter` after the named fields are
  // taken out is spread into the record, so a new field of `Matter` ends up in the store unless it
  // is taken out here too.
  const topic = ({ from, ago, lines, unread = {}, updates = [], files = [], ...matter }: Matter): New<StoredTopic> => {
    const readers = matter.audience === 'BOARD' ? BOARD : EVERYBODY;
    const reactionsOf = ({ up = [], down = [], ago }: Line): StoredTopicMessage['reactions'] => {
      // Reactions come 20 minutes after the message: on one from 46 hours ago, they date from 45
      // hours and 40 minutes ago. This `ago` is the line's and hides the topic's.
      const react = (value: Reaction['value']) => (name: DemoPerson) => ({
        userId: people[name]._id,
        value,
        at: clock.iso(-ago * HOUR + 20 * MINUTE),
      });
      return [...up.map(react('UP')), ...down.map(react('DOWN'))];
    };
    // Someone has read a message if they didn't write it and it lies before their unread tail.
    // With five lines and 2 unread for `owner`, positions 0 to 2 count as read and 3 and 4 don't.
    // The tail counts a person's own messages too, so one of those in it lowers what is really
    // left to read. Readers follow each other at intervals of 7 minutes; in a public topic the
    // seventh reads after 49, so a more recent message would get receipts from the future.
    return {
      ...matter,
      propertyId: building._id,
      createdBy: people[from]._id,
      createdAt: clock.iso(-ago * HOUR),
      media: files,
      updates: updates.map(([hoursAgo, text]) => ({ _id: newId(), text, createdAt: clock.iso(-hoursAgo * HOUR) })),
      votes: lines.flatMap((line) => line.vote ?? []),
      messages: lines.map((line, at) => ({
        _id: newId(),
        senderId: people[line.from]._id,
        content: line.text ?? line.vote?.question ?? '',
        media: line.files ?? [],
        sentAt: clock.iso(-line.ago * HOUR),
        kind: line.vote && 'VOTE',
        voteId: line.vote?._id,
        reactions: reactionsOf(line),
        readBy: readers
          .filter((name) => name !== line.from && at < lines.length - (unread[name] ?? 0))
          .map((name, place) => ({
            userId: people[name]._id,
            at: clock.iso(-line.ago * HOUR + (place + 1) * 7 * MINUTE),
          })),
      })),
    };
  };

  // Stores a new document at each call, so every topic that quotes a company has a file of its
  // own.
  const quote = (of: string) => uploads.keep(document(`Propuesta de ${of}`), `Propuesta ${of}.pdf`);
  // Within each topic the hours run down towards the present and never exceed the topic's own age.
  // Keep to that when adding lines, or messages would come before their topic or out of order.
  return [
    topic({
      from: 'admin',
      ago: 52,
      title: 'Cambio de las luces de los pasillos',
      description:
        'Las lámparas de los pasillos tienen once años y cada mes se cambian cuatro. Con luces LED y sensores, la cuenta de luz de las áreas comunes bajaría casi a la mitad. Tenemos dos propuestas.',
      status: 'ABIERTO',
      category: 'COTIZACIONES',
      audience: 'PUBLIC',
      files: [
        uploads.keep(() => corridor(0.5), 'Pasillo hoy.png'),
        uploads.keep(() => corridor(1), 'Pasillo con LED.png'),
        quote('Luces del Istmo'),
        quote('Electro Balboa'),
      ],
      updates: [[30, 'Las dos empresas midieron los pasillos de la torre A.']],
      lines: [
        { from: 'neighbor', ago: 47, text: '¿Los sensores se apagan si uno se queda quieto? Mi mamá camina despacio.' },
        {
          from: 'admin',
          ago: 46,
          text: 'Se quedan encendidos tres minutos después del último movimiento, y se puede alargar.',
          up: ['neighbor', 'owner', 'resident'],
        },
        { from: 'owner', ago: 29, text: 'La segunda propuesta incluye cinco años de garantía. Vale la diferencia.' },
        {
          from: 'admin',
          ago: 7,
          vote: vote('admin', '¿Qué propuesta aprobamos?', [
            ['Luces del Istmo, B/. 4,250', 'neighbor'],
            ['Electro Balboa, B/. 4,780 con garantía', 'treasurer', 'twohomes'],
            ['Seguir como estamos'],
          ]),
        },
        { from: 'admin', ago: 6, text: 'La votación queda abierta hasta el viernes.' },
      ],
      unread: { resident: 1, owner: 2, director: 1 },
    }),
    topic({
      from: 'admin',
      ago: 24 * 9,
      title: 'Reglamento de mascotas',
      description:
        'El reglamento dice poco de las mascotas. Proponemos tres reglas: correa en las áreas comunes, ascensor de servicio para perros grandes, y quien ensucia limpia.',
      status: 'EN_PROCESO',
      category: 'GENERAL',
      audience: 'PUBLIC',
      updates: [
        [24 * 4, 'La mayoría votó por las tres reglas. La junta redacta el texto.'],
        [26, 'El texto está con el abogado. Se lleva a la próxima asamblea.'],
      ],
      lines: [
        {
          from: 'director',
          ago: 24 * 8,
          text: 'Yo agregaría un horario para el parque de la azotea.',
          up: ['neighbor'],
          down: ['owner'],
        },
        { from: 'resident', ago: 24 * 8 - 2, text: 'Mi perro es tranquilo, pero de acuerdo con la correa.' },
        {
          from: 'admin',
          ago: 24 * 7,
          vote: vote(
            'admin',
            '¿Aprobamos las tres reglas?',
            [
              ['Sí, las tres', 'owner', 'director', 'board', 'neighbor'],
              ['Solo la correa', 'twohomes'],
              ['Ninguna', 'treasurer'],
            ],
            false,
          ),
        },
        { from: 'board', ago: 24 * 4, text: 'Gracias a todos por votar.', up: ['director', 'neighbor'] },
      ],
    }),
    topic({
      from: 'board',
      ago: 24 * 3,
      title: 'Propuestas para el contrato de limpieza',
      description: 'El contrato de limpieza vence a fin de mes. Hay que decidir si se renueva o se cambia de empresa.',
      status: 'ABIERTO',
      category: 'LIMPIEZA',
      audience: 'BOARD',
      files: [quote('Brillo Total')],
      lines: [
        { from: 'admin', ago: 60, text: 'Este mes faltaron cuatro días en la torre B. Ya les escribimos.' },
        {
          from: 'treasurer',
          ago: 44,
          text: 'Renovar cuesta 6% más que el año pasado. La otra empresa queda casi igual.',
          files: [quote('Limpieza Ancón')],
        },
        {
          from: 'board',
          ago: 21,
          vote: vote('board', '¿Renovamos con la misma empresa?', [
            ['Renovar', 'treasurer'],
            ['Cambiar', 'board'],
            ['Pedir otra propuesta'],
          ]),
        },
        { from: 'board', ago: 20, text: 'Necesito los votos antes del jueves.' },
      ],
      unread: { director: 2, treasurer: 1, admin: 1 },
    }),
    topic({
      from: 'treasurer',
      ago: 24 * 6,
      title: 'Reparación del muro del estacionamiento',
      description:
        'El muro del nivel 2 tiene una grieta que crece. El ingeniero recomienda repararlo antes de las lluvias.',
      status: 'EN_PROCESO',
      category: 'HANDYMAN',
      audience: 'BOARD',
      files: [uploads.keep(wall, 'Grieta.png')],
      sourceMail: {
        subject: 'Informe de la inspección del estacionamiento',
        gmailLink: 'https://mail.google.com/mail/u/0/#inbox/18f2a7c4d1e0b935',
      },
      updates: [[62, 'El ingeniero entregó el informe: no hay peligro, pero no conviene esperar.']],
      lines: [
        { from: 'admin', ago: 80, text: 'Puse conos para que nadie estacione junto al muro.', up: ['board'] },
        { from: 'director', ago: 66, text: '¿Lo cubre la garantía del constructor?' },
        { from: 'treasurer', ago: 61, text: 'Venció hace dos años. Sale del fondo de reserva.' },
        { from: 'admin', ago: 60, text: 'El contratista puede empezar el lunes.' },
      ],
      unread: { board: 3 },
    }),
    topic({
      from: 'admin',
      ago: 24 * 21,
      title: 'Seguro del edificio',
      description: 'La póliza se renueva en dos meses. Falta el avalúo para pedir cotizaciones.',
      status: 'ABIERTO',
      category: 'COTIZACIONES',
      audience: 'BOARD',
      lines: [{ from: 'board', ago: (13 * DAY) / HOUR, text: 'El avaluador quedó en mandar su precio.' }],
    }),
    topic({
      from: 'admin',
      ago: 24 * 40,
      title: 'Pintura de la fachada',
      description: 'Elegir el color y las fechas para pintar la fachada.',
      status: 'CERRADO',
      category: 'GENERAL',
      audience: 'PUBLIC',
      updates: [[24 * 16, 'La fachada quedó lista, dos días antes de lo previsto.']],
      lines: [
        {
          from: 'owner',
          ago: 24 * 38,
          text: 'El gris claro se ve más limpio que el blanco.',
          up: ['neighbor', 'director'],
        },
        { from: 'admin', ago: 24 * 16, text: '¡Terminamos! Gracias por la paciencia con los andamios.', up: EVERYBODY },
      ],
    }),
  ];
}
