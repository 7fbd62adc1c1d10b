import type { Property } from '@/api/records';
import type { Clock } from '../clock';
import type { Person, Store, StoredUnit } from '../store';
import type { Uploads } from '../uploads';
import type { DemoPerson } from './people';

export { document, drawing, picture, sample } from './files';
export { demoBuildings } from './buildings';
export { demoPeople, DEMO_PASSWORD, DEMO_PEOPLE, type DemoPerson } from './people';

/** What a domain's demo records can refer to. */
export interface Demo {
  clock: Clock;
  /** Other tables: `store.table(spaceTable)`. */
  store: Store;
  /** For records with files: `uploads.keep(picture(300, 200, (x, y) => …), 'entrada.png')`. */
  uploads: Uploads;
  /** PH Vista del Mar, where most of the demo happens. */
  building: Property;
  /** Edificio Los Almendros, the small one. */
  second: Property;
  /** Vista del Mar's units by name: "A-5B" is tower A, floor 5, door B. */
  units: Record<string, StoredUnit>;
  /** By short name: `people.owner`. Who they are stands in `people.ts`. */
  people: Record<DemoPerson, Person>;
}
