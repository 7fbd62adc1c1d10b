import type { MailReplyDraft } from '@/api/mail';
import { capital } from '../../domain';
import type { Thread } from './records';

/** Matches a task such as "aprobar el pago", as opposed to a whole sentence. */
const TASK = /^\p{L}+(ar|er|ir)(le|les|lo|la|los|las|se)?\s/iu;

/** Writes a reply with the administration's guideline, and without any facts of its own. */
export function draftReply(
  { subject, replyTo }: Thread,
  { guideline = '', waitsFor = '', building }: { guideline?: string; waitsFor?: string; building: string },
): MailReplyDraft {
  const wish = guideline.replace(/[.\s]+$/, '');
  const said = TASK.test(wish)
    ? `Le escribimos para ${wish[0].toLowerCase()}${wish.slice(1)}.`
    : wish && capital(wish) + (/[?!]$/.test(wish) ? '' : '.');
  const sender = waitsFor === 'Junta directiva' ? waitsFor : 'Administración';
  return {
    to: replyTo?.email ?? '',
    subject: `Re: ${subject}`,
    body: [
      `Hola, ${replyTo?.name}:`,
      `Gracias por su correo sobre «${subject}».`,
      said || 'Lo estamos revisando y le responderemos en cuanto tengamos una decisión.',
      `Saludos,\n${sender}\n${building}`,
    ].join('\n\n'),
  };
}
