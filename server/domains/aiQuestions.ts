/*
 * Lets the administration see the questions that the assistant passed on, and answer each of them
 * once. An answer is stored on its question first, then brought into the asker's conversation and
 * announced with a notice; a repeated or competing call ends before any of this. Rows refer to
 * people by id, and are turned into what the app expects on their way out.
 */
import type { AIQuestion } from '@/api/ai';
import {
  ADMINISTRATION,
  anyText,
  domain,
  fail,
  fullName,
  HOUR,
  mediaIn,
  newest,
  oneOf,
  only,
  optional,
  table,
  unitLabel,
  type Stored,
} from '../domain';
import { document } from '../demo';
import { answerWords, bringAnswer } from './ai/conversations';

/** A question that the assistant passed on to the administration. */
type StoredQuestion = Omit<Stored<AIQuestion>, 'askedById' | 'answerMedia'> &
  Pick<AIQuestion, 'answerMedia'> & {
    propertyId: string;
    /**
     * Just the id, where the app's type has the person; `show` has it filled in for each response.
     */
    askedById: string;
    answeredAt?: string;
    /**
     * Compared with the caller to tell a repeated call from a second person's answer. It is left
     * out of responses.
     */
    answeredBy?: string;
  };

export const questionTable = table<StoredQuestion>(({ building, people, units, clock, uploads }) => {
  // The owner and the resident share unit A-5B; the neighbor lives in A-5A.
  const asked = (hoursAgo: number, by: 'owner' | 'resident' | 'neighbor', question: string) => ({
    propertyId: building._id,
    question,
    status: 'PENDING' as const,
    askedById: people[by]._id,
    askedByUnit: unitLabel(units[by === 'neighbor' ? 'A-5A' : 'A-5B']),
    createdAt: clock.iso(-hoursAgo * HOUR),
  });
  // Has to be spread after `asked`, so that its status replaces PENDING. Its hours must be the
  // smaller number: a question from 28 hours ago is answered 4 hours ago.
  const answered = (hoursAgo: number, answer: string) => ({
    status: 'ANSWERED' as const,
    answer,
    answeredAt: clock.iso(-hoursAgo * HOUR),
    answeredBy: people.admin._id,
  });
  return [
    asked(5, 'owner', '¿Puedo instalar un toldo en el balcón?'),
    asked(21, 'neighbor', '¿Cuándo pintan la fachada de la torre A?'),
    {
      ...asked(28, 'resident', '¿Dónde dejo los muebles viejos?'),
      ...answered(4, 'Déjalos junto al cuarto de basura el jueves por la noche: el camión pasa el viernes temprano.'),
    },
    {
      ...asked(76, 'neighbor', '¿Me pueden mandar el permiso para remodelar el baño?'),
      ...answered(70, 'Este es. Llénalo y déjalo en la administración.'),
      answerMedia: [uploads.keep(document('Permiso de remodelación'), 'Permiso de remodelación.pdf')],
    },
  ];
});

export const aiQuestions = domain((tools) => {
  const { store, clock, embed, notify } = tools;
  const questions = store.table(questionTable);
  const show = ({ answeredBy, propertyId, ...question }: StoredQuestion) => embed(question, 'askedById');
  return {
    'GET /ai/questions': only(ADMINISTRATION, ({ user, query }) => {
      const status = optional(query.status, oneOf, ['PENDING', 'ANSWERED'], 'estado');
      const all = questions.of(user.propertyId);
      // Pending questions come first, the oldest before the others; then the answered ones, the latest answer first.
      const pending = all
        .filter((each) => each.status === 'PENDING')
        .sort((a, b) => a.createdAt.localeCompare(b.createdAt));
      const answered = newest(
        all.filter((each) => each.status === 'ANSWERED'),
        'answeredAt',
      );
      // Filtering comes last, so the order is the same with or without a status in the query.
      return { questions: [...pending, ...answered].filter((each) => !status || each.status === status).map(show) };
    }),

    'POST /ai/questions/:id/answer': only(ADMINISTRATION, (call) => {
      const { user, params, body } = call;
      const question = questions.need(params.id, user);
      const answer = anyText(body.answer, 'respuesta');
      // This stands before the message and the notice, so a repeat sends neither again. Only the
      // person and the text are compared: the same words with a different file return the first
      // answer as it was stored.
      if (question.status === 'ANSWERED') {
        // The same call again: its response got lost.
        if (question.answeredBy === user._id && question.answer === answer) return { question: show(question) };
        // If the person who answered can't be found, the message says "Alguien" instead.
        const who = store.people.named(question.answeredBy);
        fail(409, `${who ? fullName(who) : 'Alguien'} ya respondió esta consulta.`, 'ANSWERED');
      }
      const answerMedia = mediaIn(call, ['image', 'pdf']);
      // Text or a file is enough by itself.
      if (!answer && !answerMedia.length) fail(400, 'Escribe una respuesta o adjunta un archivo.', 'INVALID');

      const { _id, question: asked, askedById: userId, propertyId } = question;
      // From here on the question is ANSWERED, so any later call stops at the check above.
      questions.change(question, {
        status: 'ANSWERED',
        answer,
        answerMedia,
        answeredAt: clock.iso(),
        answeredBy: user._id,
      });
      // The message contains the question along with the answer, so it makes sense wherever the
      // conversation has got to. The notice has only the question's text and id.
      bringAnswer(tools, { userId, propertyId }, { content: answerWords(asked, answer), media: answerMedia });
      notify(
        { user: userId, property: propertyId },
        { type: 'AI_ANSWER', title: 'Respuesta a tu consulta', message: asked, data: { questionId: _id } },
      );
      return { question: show(question) };
    }),
  };
});
