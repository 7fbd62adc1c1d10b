import { isAdministration, plain, unitLabel, type Me, type Tools } from '../../domain';
import { searchDocuments } from '../aiDocuments';
import { questionTable } from '../aiQuestions';
import { notFound, passedOn } from './conversations';
import type { Reply } from './reply';
import { inBuildingsWords } from './understand';
import type { Words } from './words';

/** The part of a question that only names the document: "¿Qué dice el reglamento sobre…?" */
const WHERE_TO_LOOK = /^.*\b(?:dicen?|says?)\b.*?\b(?:sobre|acerca de|de|about)\b/;

/** Quotes the passage of the building's documents that answers a question, if there is one. */
export function answerFromDocuments(
  { store, clock }: Tools,
  { propertyId }: Me,
  question: string,
  { say }: Words,
): Reply | undefined {
  const subject = inBuildingsWords(question).replace(WHERE_TO_LOOK, '');
  const [found] = searchDocuments(store, clock, propertyId, subject);
  if (!found) return undefined;
  const quote = found.text.replace(/^(.+)\n/, '**$1**\n'); // its heading
  const intro = say('', 'The building’s documents are in Spanish. They say:\n\n');
  return { message: intro + quote, sources: [{ documentName: found.documentName }] };
}

/** Passes a question on to the administration, unless it already has the same one from this person. */
export function passOn({ store, notify }: Tools, user: Me, question: string, { say }: Words): Reply {
  if (isAdministration(user)) return { message: notFound(say) };
  const questions = store.table(questionTable);
  const isSame = (each: { status: string; askedById: string; question: string }) =>
    each.status === 'PENDING' && each.askedById === user._id && plain(each.question) === plain(question);
  if (questions.of(user.propertyId).some(isSame)) {
    return {
      message: say(
        'La administración ya tiene esa pregunta. Su respuesta te llegará aquí.',
        'The administration already has that question. Their answer will reach you here.',
      ),
    };
  }
  const { _id: askedById, propertyId, unitId } = user;
  const askedByUnit = unitLabel(store.units.get(unitId)) || undefined;
  questions.add({ question, status: 'PENDING', askedById, askedByUnit, propertyId });
  notify(
    { property: user.propertyId, roles: ['ADMIN'] },
    { type: 'AI_QUESTION', title: 'Consulta para la administración', message: question },
  );
  return { message: passedOn(say) };
}
