import { fullName, plain, type Me, type Tools } from '../../domain';
import { namedIn, namesIn, SMALL } from './understand';

/** What somebody says they have themselves, wherever it comes from: "mi paquete de Zuleika". */
const MINE =
  /\b(?:tengo|tenemos|i|we)\b|\b(?:mis?|my|our) (?:visit|paquete|encomienda|reserva|package|parcel|reservation|booking)/;
/** Who has it, unless that is a unit. A name that no account bears is known by its capital. */
const HOLDER =
  /\b(?:tienen?|recibe|espera|does|has) (?:(?:la|el|don|doña|señora?) )*(?!(?:Torre|Unidad|Apto|Apartamento|Tower|Unit)\b)(\p{Lu}\p{L}+)/u;

/** Whether somebody asks for what another person has. `own`: who may be named besides, like the asker's visitors. */
export function asksForOthers({ store }: Tools, user: Me, said: string, own: readonly { name: string }[]): boolean {
  if (MINE.test(plain(said))) return false;
  const words = namesIn(said)
    .flatMap((name) => name.match(/\p{L}+/gu) ?? [])
    .filter((word) => !SMALL.test(plain(word)) && !namedIn(word, [user, ...own]).length);
  const holder = HOLDER.exec(said)?.[1];
  const people = store.places.of(user.propertyId).map(({ userId }) => store.people.get(userId));
  const known = new Set(people.flatMap((person) => (person ? plain(fullName(person)).split(/\s+/) : [])));
  return words.some((word) => word === holder || known.has(plain(word)));
}
