/*
 * Builds the sample entries for the service directory, which `serviceTable` takes as its demo
 * data. Two small builders fill in the common fields, and each entry overrides what differs. Dates
 * are counted from the given clock, so an entry's age and whether a promotion is over don't depend
 * on the day the demo starts. The pictures are drawn in code at the end and stored through
 * `uploads`.
 */
import type { ServiceCategory } from '@/api/serviceWords';
import { drawing, type Demo, type DemoPerson } from '../../demo';
import { DAY, type New } from '../../domain';
import type { StoredService } from './records';

/** Services that neighbors have posted over some months, two promotions of the operator, and one that has expired. */
export function demoServices({ building, second, people, clock, uploads }: Demo): New<StoredService>[] {
  // `more` is spread last, so it can replace any default: one entry becomes suspended with
  // reports, another moves to the second building. `daysAgo` is turned negative, so 2 gives a date
  // two days before the clock's time.
  const service = (
    daysAgo: number,
    by: DemoPerson,
    category: ServiceCategory,
    name: string,
    phone: string,
    more: Partial<StoredService> = {},
  ): New<StoredService> => ({
    name,
    category,
    phone,
    createdBy: people[by]._id,
    propertyId: building._id,
    createdAt: clock.iso(-daysAgo * DAY),
    status: 'ACTIVE',
    reports: [],
    ...more,
  });
  // A service by the operator, 20 days old and without a building, since promotions are shown in
  // all of them. `more` comes last here too, which lets one promotion replace both the category
  // and the phone.
  const promotion = (name: string, more: Partial<StoredService>) =>
    service(20, 'operator', 'OTRO', name, '+507 800-4410', { isPromotional: true, propertyId: undefined, ...more });
  // Returns an object to spread into an entry, with just the URL of the stored picture. The
  // drawing function itself is handed over, not its result.
  const keep = (picture: () => Buffer, name: string) => ({ image: { url: uploads.keep(picture, name).url } });

  // The three promotions cover the cases of `expiresAt`: 60 days ahead is shown, `null` has no
  // end, and 9 days ago is over, so only the operator still sees it. The order of the list doesn't
  // matter to the directory, which sorts by `createdAt`; the last entry is just 5 days old.
  return [
    promotion('Fibra Istmo', {
      categoryOther: 'Internet',
      website: 'fibraistmo.example/edificios',
      comment: 'Instalación sin costo para vecinos de edificios Telqa: 300 megas por $29 al mes.',
      expiresAt: clock.iso(60 * DAY),
      ...keep(internet, 'fibra.png'),
    }),
    promotion('Lavandería Burbuja', {
      category: 'LIMPIEZA',
      phone: '+507 6615-0932',
      comment: 'Recogemos y entregamos en tu garita. 15% menos con tu número de unidad.',
      expiresAt: null,
    }),
    promotion('Mudanzas de verano', {
      category: 'FLETES',
      comment: 'Tarifa de temporada para mudanzas dentro de la ciudad.',
      expiresAt: clock.iso(-9 * DAY),
    }),
    service(2, 'resident', 'COMIDA', 'Dulces de Camila', '6204-4153', {
      comment: 'Tres leches, flan y galletas por encargo. Pide con un día de anticipación; entrego en la puerta.',
      address: 'Torre A, 5B',
      ...keep(cake, 'dulces.png'),
    }),
    service(4, 'owner', 'PLOMERIA', 'Plomería Vega', '+507 6718-2205', {
      email: 'vega.plomeria@correo.example',
      comment: 'Me cambió la bomba del baño en una hora. Atiende también los domingos.',
      address: 'Calle 50, Local 3',
    }),
    service(6, 'neighbor', 'NINERA', 'Rosario Cedeño', '6533-7841', {
      comment: 'Cuida a mis hijos desde hace dos años. Disponible por las tardes y los sábados.',
    }),
    service(8, 'director', 'OTRO', 'Yoga con Yadira', '6348-4312', {
      categoryOther: 'Clases de yoga',
      comment: 'Clases en la terraza, martes y jueves a las 6:00 p. m. La primera es gratis.',
    }),
    service(11, 'admin', 'ELECTRICIDAD', 'Electro Bella Vista', '+507 390-2218', {
      website: 'https://electrobellavista.example',
      comment: 'Conoce los tableros del edificio. Pide factura a nombre de tu unidad.',
    }),
    service(12, 'twohomes', 'PLOMERIA', 'Don Beto', '6099-1123', {
      comment: 'Destapes y fugas pequeñas.',
      status: 'SUSPENDED',
      reports: [
        { by: people.neighbor._id, reason: 'El número no existe' },
        { by: people.resident._id, reason: '' },
      ],
    }),
    service(15, 'treasurer', 'AIRE', 'Clima Total', '+507 6122-8870', {
      email: 'citas@climatotal.example',
      website: 'www.climatotal.example',
      comment: 'Limpieza de dos aires por $45. Revisan también el gas.',
    }),
    service(19, 'board', 'CERRAJERIA', 'Llaves 24 horas', '6777-0024', { comment: 'Llegaron en veinte minutos.' }),
    service(23, 'neighbor', 'SUPER', 'Mini Súper La Cuadra', '+507 264-3391', {
      address: 'Avenida Balboa, frente al edificio',
      comment: 'Suben las compras sin cargo desde $10.',
    }),
    service(27, 'resident', 'CARWASH', 'Brillo Express', '6250-6678', {
      comment: 'Lava en el estacionamiento con muy poca agua. $8 un sedán.',
    }),
    service(31, 'owner', 'PINTURA', 'Pinturas Batista', '6441-9035', {
      comment: 'Pintó el apartamento en tres días y dejó todo limpio.',
    }),
    service(38, 'director', 'LIMPIEZA', 'Maritza Ruiz', '6612-5540', { comment: 'Limpieza por días. Muy cuidadosa.' }),
    service(44, 'treasurer', 'PLOMERIA_GAS', 'Gas Seguro', '+507 229-7714', {
      comment: 'Revisan la tubería de la estufa y dan constancia.',
    }),
    service(52, 'twohomes', 'JARDINERIA', 'Verde en Casa', '6387-2109', {
      comment: 'Plantas de interior y balcones.',
    }),
    service(60, 'admin', 'FLETES', 'Mudanzas Arosemena', '+507 6980-1450', {
      comment: 'Cumplen con el reglamento de mudanzas: protegen el ascensor.',
    }),
    service(5, 'twohomes', 'PLOMERIA', 'Plomería El Cangrejo', '6155-8021', { propertyId: second._id }),
  ];
}

/**
 * This constant and the next are declared below the function that uses them. That works because
 * `demoServices` is only passed on while the modules load and called later; a call during loading
 * would throw a ReferenceError. With `reach` as half the thickness, the layers overlap without
 * gaps: the one at 1.8 spans 1.525 to 2.075 and so meets the thin one at 2.15, which starts at
 * 2.06.
 */
const cake = () =>
  drawing(
    [236, 214, 196],
    [
      { at: [0, 2.6, 4, 2.6], reach: 0.45, colour: [150, 104, 78] },
      { at: [1, 2.15, 3, 2.15], reach: 0.09, colour: [250, 250, 250] },
      { at: [1.35, 1.8, 2.65, 1.8], reach: 0.275, colour: [214, 160, 96] },
      { at: [1.35, 1.45, 2.65, 1.45], reach: 0.15, colour: [255, 246, 232] },
      { at: [2, 1.2], reach: 0.14, colour: [206, 44, 60] },
    ],
  );
/**
 * Relies on later shapes covering earlier ones. Four discs share the centre [2, 2.2] and shrink by
 * 0.25, every second one in the background colour, which leaves two rings 0.25 wide. The wide bar
 * at 2.75 with reach 0.55 starts at 2.2 and hides the rings from their centre down, so arcs
 * remain, and the dot comes last to stay on top.
 */
const internet = () =>
  drawing(
    [20, 42, 92],
    [
      { at: [2, 2.2], reach: 1.45, colour: [74, 148, 255] },
      { at: [2, 2.2], reach: 1.2, colour: [20, 42, 92] },
      { at: [2, 2.2], reach: 0.95, colour: [120, 184, 255] },
      { at: [2, 2.2], reach: 0.7, colour: [20, 42, 92] },
      { at: [0, 2.75, 4, 2.75], reach: 0.55, colour: [20, 42, 92] },
      { at: [2, 2.05], reach: 0.25, colour: [255, 255, 255] },
    ],
  );
