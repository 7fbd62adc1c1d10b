import { isAdministration, plain, unitLabel, type Me, type Tools } from '../../domain';
import { searchDocuments } from '../aiDocuments';
import { questionTable } from '../aiQuestions';
import { PASSED_ON } from './conversations';
import type { Reply } from './reply';

/** "¿Qué dice el reglamento sobre…?" names where to look, not what for. */
const WHERE_TO_LOOK = /^.*\b(?:dicen?|says?)\b.*?\b(?:sobre|acerca de|de|about)\b/;
/** The documents are in Spanish. */
const IN_SPANISH: [RegExp, string][] = [[/\bpets?\b/g, 'mascotas']];

/** What the building's documents say, in their own words: whatever stands there is only quoted. */
export function answerFromDocuments({ store, clock }: Tools, { propertyId }: Me, question: string): Reply | undefined {
  const subject = IN_SPANISH.reduce(
    (words, [english, spanish]) => words.replace(english, spanish),
    plain(question).replace(WHERE_TO_LOOK, ''),
  );
  const [found] = searchDocuments(store, clock, propertyId, subject);
  if (!found) return undefined;
  const message = found.text.replace(/^(.+)\n/, '**$1**\n'); // its heading
  return { message, sources: [{ documentName: found.documentName }] };
}

/** Hands a question over to the administration, once. */
export function passOn({ store, notify }: Tools, user: Me, question: string): Reply {
  if (isAdministration(user)) return { message: 'No encontré la respuesta en los documentos del edificio.' };
  const questions = store.table(questionTable);
  const isSame = (each: { status: string; askedById: string; question: string }) =>
    each.status === 'PENDING' && each.askedById === user._id && plain(each.question) === plain(question);
  if (questions.of(user.propertyId).some(isSame)) {
    return { message: 'La administración ya tiene esa pregunta. Su respuesta te llegará aquí.' };
  }
  const { _id: askedById, propertyId, unitId } = user;
  const askedByUnit = unitLabel(store.units.get(unitId)) || undefined;
  questions.add({ question, status: 'PENDING', askedById, askedByUnit, propertyId });
  notify(
    { property: user.propertyId, roles: ['ADMIN'] },
    { type: 'AI_QUESTION', title: 'Consulta para la administración', message: question },
  );
  return { message: PASSED_ON };
}
