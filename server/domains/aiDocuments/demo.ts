/*
 * Supplies the documents that a demo building starts with, as rows for the documents table. No
 * status is stored: it follows from each row's times and error message, so times set relative to
 * the demo clock decide which documents look read, failed or still in progress. The texts have the
 * shape that the search splits them by, with short headings and paragraphs between blank lines.
 */
import { DAY, HOUR, MINUTE, type New } from '../../domain';
import type { Demo } from '../../demo';
import type { StoredDocument } from './records';

/**
 * A block of under 60 letters without closing punctuation is taken as the heading of what follows;
 * with a full stop, "Mascotas" would become a passage of its own. Wording matters too: "mudarme"
 * in a test question is shortened to "mudar", which matches "Mudarse" in the first paragraph but
 * not "Mudanzas".
 */
const RULES = `Mudanzas

Las mudanzas, de entrada o de salida, se hacen de lunes a viernes de 8:00 a. m. a 5:00 p. m. y los sábados de 8:00 a. m. a 12:00 m. El ascensor de carga se reserva con la administración dos días antes, y las paredes y el ascensor se protegen. Mudarse fuera de ese horario o sin reserva tiene una multa de B/. 75.00.

Ruido

Las horas de descanso son de 10:00 p. m. a 7:00 a. m., y los domingos hasta las 9:00 a. m. En ese tiempo no se permite música alta, taladros ni reuniones ruidosas.

Obras y remodelaciones

Las obras dentro de los apartamentos se hacen de lunes a viernes de 8:00 a. m. a 4:00 p. m., con permiso escrito de la administración. Los escombros se sacan el mismo día por el ascensor de carga.

Mascotas

Se permiten mascotas en los apartamentos. Su dueño responde por los daños y por la limpieza.

Estacionamientos

Cada estacionamiento es solo para vehículos de su unidad. No se permite lavar carros ni guardar muebles o cajas en ellos. Los de visita se usan hasta 24 horas.`;

/**
 * "Vidrio" is in one paragraph only. When a question comes down to a single word found in several
 * passages, just those with it in their heading are kept.
 */
const WASTE = `Basura

La basura se baja en bolsas cerradas al cuarto de basura del sótano 1, de 6:00 a. m. a 10:00 p. m. El camión pasa los lunes, miércoles y viernes.

Reciclaje

El vidrio, el cartón y las latas van limpios en los tanques verdes, junto al cuarto de basura. Las pilas y los bombillos se entregan en la garita.`;

const EMERGENCY = `Incendio

En caso de incendio, rompe el cristal de la alarma más cercana, sal por las escaleras y no uses los ascensores. El punto de encuentro es el parque frente a la entrada.

Sismo

Durante un sismo aléjate de las ventanas y protégete bajo una mesa firme. Cuando termine, baja por las escaleras al punto de encuentro.

Corte de agua

El tanque de reserva alcanza para unas ocho horas. Si dura más, la administración avisa a qué horas habrá agua.`;

/** Documents for the assistant: some it has read, one it is still reading, and one without text. */
export function demoDocuments({ building, people, clock }: Demo): New<StoredDocument>[] {
  // Adds what the rows have in common. Each row still has to give `createdAt`, which tells a
  // pending document from one being processed.
  const document = (fields: Omit<New<StoredDocument>, 'propertyId' | 'addedBy' | 'print'> & { createdAt: string }) => ({
    propertyId: building._id,
    addedBy: people.admin._id,
    print: '',
    ...fields,
  });
  // Both times lie in the past, a minute apart, so the document counts as read, or as failed if it
  // has an error message.
  const read = (daysAgo: number) => ({
    createdAt: clock.iso(-daysAgo * DAY),
    readAt: clock.iso(-daysAgo * DAY + MINUTE),
  });
  // Rows go from oldest to newest, because the list route reverses them without sorting by date.
  // The last one was added two minutes ago, past the 3 seconds of "pending", and is read only in
  // an hour, so it shows as "processing" and gives no answers until then.
  return [
    document({
      ...read(64),
      name: 'Reglamento de copropiedad.pdf',
      description: 'Aprobado en la asamblea de 2024',
      source: 'upload',
      fileSize: 1_842_000,
      text: RULES,
    }),
    document({ ...read(40), name: 'Plan de emergencia', source: 'google_drive', fileSize: 96_400, text: EMERGENCY }),
    document({ ...read(12), name: 'Basura y reciclaje', source: 'manual', text: WASTE }),
    document({
      ...read(3),
      name: 'Planos del sótano.pdf',
      source: 'upload',
      fileSize: 7_420_000,
      text: '',
      errorMessage: 'No encontramos texto en el archivo. Si es un escaneo, súbelo como documento de texto.',
    }),
    document({
      createdAt: clock.iso(-2 * MINUTE),
      readAt: clock.iso(HOUR),
      name: 'Manual de los ascensores.pdf',
      source: 'upload',
      fileSize: 9_980_000,
      text: 'Ascensores\n\nCada ascensor lleva hasta 8 personas o 630 kg. Si se detiene, usa el botón de la campana: contesta la garita.',
    }),
  ];
}
