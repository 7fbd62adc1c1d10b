/*
 * Builds sample mail threads for two buildings, timed from the demo's clock so that they keep
 * their age whenever it starts. Short lines of hours, sender and summary become letters, some with
 * what the assistant read in them. The case list lays those readings over one another from the
 * oldest letter to the newest. That is why the first reading in a thread is complete and later
 * ones hold just what changed.
 */
import { HOUR, type New } from '../../domain';
import type { Demo } from '../../demo';
import type { Letter, Thread } from './records';

/**
 * Lines must be listed from the oldest to the newest: caseOf takes the first letter's time as the
 * start of the case and the last one's as its end, and lets later readings overwrite earlier ones.
 * A negative hoursAgo lies in the future.
 */
type Line = [hoursAgo: number, who: string, what: string, more?: Pick<Letter, 'read' | 'dates'>];

/**
 * Spread first in a reading, which then adds its own urgency. Cases of this type come first in the
 * list. The const assertion keeps the literal types that a reading needs.
 */
const OPEN = { tipo: 'action', estado: 'por_responder', estadoLabel: 'Por responder' } as const;
/**
 * Sorted after the open cases. A reply is still possible, since only the type "done" rules it out.
 */
const WITH_OTHERS = { tipo: 'progress', estado: 'en_curso', estadoLabel: 'En curso' } as const;
/**
 * With this type, caseOf sets puedeResponder to false even if the thread has an address to reply
 * to.
 */
const DONE = { tipo: 'done', estado: 'resuelto', estadoLabel: 'Resuelto', urgencia: 'baja' } as const;
/**
 * Last in the order of types, so it ends up below the finished cases as well.
 */
const NOISE = { tipo: 'noise', estado: 'informativo', estadoLabel: 'Informativo', urgencia: 'baja' } as const;

/**
 * Has to be spelled as in cases.ts, which uses the same word for unread threads and in actorsIn.
 * Another spelling would appear there as one more party to wait for.
 */
const US = 'Administración';
const BOARD = 'Junta directiva';

/** A building's mailbox in an ordinary month. One letter lies three minutes ahead, so that a later sync finds it. */
export function demoThreads({ building, second, clock }: Demo): New<Thread>[] {
  // Turns hours into times before the clock's: 98 is about four days ago, and -0.05 is three
  // minutes ahead. A line without a fourth element spreads undefined, which adds nothing. The
  // extra fields come last, so the water bill can replace propertyId with the second building's.
  const thread = (subject: string, lines: Line[], more: Partial<Thread> = {}): New<Thread> => ({
    propertyId: building._id,
    subject,
    letters: lines.map(([hoursAgo, who, what, rest]) => ({ at: clock.iso(-hoursAgo * HOUR), who, what, ...rest })),
    ...more,
  });
  // Counts days from today: 2 is the day after tomorrow, and -3 lies three days back, so agendaOf
  // marks that date as vencido.
  const on = (day: number, titulo: string, tipo: string) => ({ fecha: clock.day(day), titulo, tipo });
  // Threads without this address, such as the gardening invoice, can't be answered from the app.
  const from = (name: string, email: string) => ({ replyTo: { name, email } });

  // Once read, the lift and the waste fee are both urgent open cases; the lift comes first because
  // its last letter is 20 hours old and the other's 52. The façade has two letters, the newest 70
  // hours old, until a sync at least three minutes later brings the third.
  return [
    thread(
      'Cotización: cables del ascensor de la torre B',
      [
        [
          98,
          'Ascensores del Istmo',
          'En el mantenimiento encontraron gastados los cables del ascensor de la torre B.',
          {
            read: {
              ...OPEN,
              urgencia: 'alta',
              categoria: 'Mantenimiento',
              titulo: 'Cambiar los cables del ascensor de la torre B',
              refiere: 'Ascensor de la torre B',
              esperandoA: US,
            },
          },
        ],
        [74, US, 'Pidió la cotización por escrito.'],
        [
          20,
          'Ascensores del Istmo',
          'Cotizan el cambio en B/. 1,180.00, con dos días de trabajo.',
          {
            read: {
              novedad: 'La cotización es de B/. 1,180.00 y vale hasta pasado mañana.',
              accionSugerida: 'Aprobar la cotización o pedir otra',
              esperandoA: BOARD,
            },
            dates: [on(2, 'Vence la cotización de los cables', 'vencimiento')],
          },
        ],
      ],
      from('Ascensores del Istmo', 'servicio@ascensoresdelistmo.example'),
    ),
    thread(
      'Tasa de aseo: saldo vencido',
      [
        [
          52,
          'Aseo Urbano',
          'Avisan que la tasa de aseo del mes pasado no aparece pagada.',
          {
            read: {
              ...OPEN,
              urgencia: 'alta',
              categoria: 'Pagos',
              titulo: 'Pagar la tasa de aseo',
              novedad: 'El pago venció y pueden suspender la recolección.',
              accionSugerida: 'Pagar y enviar el comprobante',
              esperandoA: US,
            },
            dates: [on(-3, 'Venció la tasa de aseo', 'vencimiento')],
          },
        ],
      ],
      from('Aseo Urbano', 'cobros@aseourbano.example'),
    ),
    thread(
      'Humedad en mi techo',
      [
        [
          46,
          'Fátima Barría',
          'Tiene una mancha de humedad en el techo de la sala que crece con la lluvia.',
          {
            read: {
              ...OPEN,
              urgencia: 'media',
              categoria: 'Reclamos',
              titulo: 'Humedad en el techo de un apartamento',
              accionSugerida: 'Coordinar una visita para revisar la losa',
              esperandoA: US,
            },
          },
        ],
        [
          9,
          'Fátima Barría',
          'Mandó fotos y pregunta cuándo irán.',
          { read: { novedad: 'Mandó fotos y espera una fecha.' } },
        ],
      ],
      from('Fátima Barría', 'fatima.barria@correo.example'),
    ),
    thread(
      'Pintura de la fachada',
      [
        [
          240,
          'Pinturas del Pacífico',
          'Confirmaron que empezaron con la torre A.',
          {
            read: {
              ...WITH_OTHERS,
              urgencia: 'media',
              categoria: 'Obras',
              titulo: 'Pintura de la fachada de la torre A',
              accionSugerida: 'Esperar el informe de avance',
              esperandoA: 'Pinturas del Pacífico',
            },
          },
        ],
        [
          70,
          'Pinturas del Pacífico',
          'La lluvia los atrasó cuatro días.',
          {
            read: { novedad: 'La lluvia atrasó la obra cuatro días.' },
            dates: [on(12, 'Entrega de la fachada de la torre A', 'entrega')],
          },
        ],
        [
          -0.05,
          'Pinturas del Pacífico',
          'Terminaron el lado norte.',
          { read: { novedad: 'El lado norte está terminado.' } },
        ],
      ],
      from('Pinturas del Pacífico', 'obras@pinturasdelpacifico.example'),
    ),
    thread(
      'Inspección anual del sistema contra incendios',
      [
        [
          120,
          'Bomberos',
          'Proponen fecha para la inspección anual.',
          {
            read: {
              ...WITH_OTHERS,
              urgencia: 'media',
              categoria: 'Permisos',
              titulo: 'Inspección anual de los bomberos',
              accionSugerida: 'Tener a mano el certificado de los extintores',
              esperandoA: 'Bomberos',
            },
            dates: [on(5, 'Visita de inspección de los bomberos', 'reunión')],
          },
        ],
        [96, US, 'Aceptó la fecha.', { read: { novedad: 'La fecha está confirmada.' } }],
      ],
      from('Bomberos', 'inspecciones@bomberos.example'),
    ),
    thread('Factura de jardinería', [
      [200, 'Jardines La Palma', 'Enviaron la factura del mes.'],
      [
        150,
        'Jardines La Palma',
        'Confirmaron que recibieron el pago.',
        {
          read: {
            ...DONE,
            categoria: 'Pagos',
            titulo: 'Factura de jardinería pagada',
            novedad: 'Confirmaron el pago.',
            esperandoA: 'Nadie',
          },
        },
      ],
    ]),
    thread('Ofertas de verano en cámaras de seguridad', [
      [
        30,
        'Tienda de cámaras',
        'Publicidad con descuentos.',
        { read: { ...NOISE, categoria: 'Publicidad', titulo: 'Ofertas en cámaras de seguridad', esperandoA: 'Nadie' } },
      ],
    ]),
    thread(
      'Fumigación de las áreas comunes',
      [
        [
          340,
          'Control de Plagas Darién',
          'Fumigaron y mandaron el certificado.',
          {
            read: {
              ...DONE,
              categoria: 'Mantenimiento',
              titulo: 'Fumigación de las áreas comunes',
              novedad: 'El certificado vale seis meses.',
              esperandoA: 'Nadie',
            },
          },
        ],
      ],
      { isArchived: true },
    ),
    thread(
      'Recibo de agua',
      [
        [
          26,
          'Acueducto',
          'Llegó el recibo de agua del mes.',
          {
            read: { ...OPEN, urgencia: 'media', categoria: 'Pagos', titulo: 'Pagar el recibo de agua', esperandoA: US },
            dates: [{ fecha: clock.day(8), titulo: 'Vence el recibo de agua', tipo: 'vencimiento' }],
          },
        ],
      ],
      { propertyId: second._id },
    ),
  ];
}
