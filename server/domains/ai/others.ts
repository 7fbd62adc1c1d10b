import { fullName, plain, type Me, type Tools } from '../../domain';
import { namedIn, namesIn } from './understand';

/** Somebody means what they have themselves, whoever it comes from: "mi paquete de Zuleika". */
const MINE =
  /\b(?:tengo|tenemos|me lleg\w+|(?:do|did) (?:i|we)|(?:i|we) have)\b|\b(?:para mi|for me)\b(?! [a-z])|\b(?:mis?|my|our) (?:visit|paquete|encomienda|reserva|package|parcel|reservation|booking)/;
/** Who has it. A name that no account bears is known by its capital. */
const HOLDER = /\b(?:tienen?|recibe|espera|does(?=.* have\b)) (?:(?:la|el|don|doña|señora?) )*(\p{Lu}\p{L}+)/u;

/**
 * The others for whose things somebody asks by name, with their units; nobody where the name may as well be the asker's,
 * or one of their `own`: a visitor's, an area's or a sender's.
 */
export function othersIn({ store }: Tools, user: Me, said: string, own: readonly { name: string }[]) {
  if (MINE.test(plain(said))) return [];
  const people = store.places.of(user.propertyId).flatMap(({ userId, unitId }) => {
    const person = store.people.get(userId);
    return person ? [{ name: fullName(person), unitId, isOther: userId !== user._id }] : [];
  });
  const holder = HOLDER.exec(said)?.[1];
  const besides = holder
    ? [{ name: holder, unitId: undefined, isOther: true }]
    : own.map(({ name }) => ({ name, unitId: undefined, isOther: false }));
  const named = namedIn(namesIn(said).join(' '), [...people, ...besides]);
  return named.every(({ isOther }) => isOther) ? named : [];
}
