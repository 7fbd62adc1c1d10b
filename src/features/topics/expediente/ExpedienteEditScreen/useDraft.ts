/*
 * Turns the facts typed into a measure's form into a drafted title and body and puts both back
 * into the form. `start` is the way in: it refuses with errors on the fields while the unit or the
 * conduct is missing, and runs the server call otherwise.
 */
import { expedienteAPI } from '@/api/expediente';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { useAction } from '@/kit/forms/useAction';
import type { FormErrors, FormPart } from '@/kit/forms/useForm';
import type { Measure } from './measure';

type Form = Pick<FormPart<Measure>, 'values' | 'set'> & { refuse: (errors: FormErrors<Measure>) => void };

/** Has the server write a measure's title and body from the facts in the form. */
export function useDraft({ values, set, refuse }: Form) {
  const { t } = useTranslation('expediente');
  const { type, unitId, offender, day, conduct, corrective, title, body } = values;
  const { run, busy } = useAction(
    () =>
      expedienteAPI.draft({
        type,
        unitId: unitId!,
        infractor: offender.trim(),
        fecha: formatDate(day, { day: 'numeric', month: 'long', year: 'numeric' }),
        descripcion: conduct.trim(),
        medida: corrective.trim(),
      }),
    {
      // Null means there is no question to ask, as no text would be lost. A title of spaces alone
      // counts as blank.
      ask: () =>
        title.trim() || body.trim()
          ? {
              title: t('edit.replaceDraftTitle'),
              message: t('edit.replaceDraftBody'),
              confirmText: t('edit.replaceDraftConfirm'),
            }
          : null,
      done: (drafted) => set({ title: drafted.title, body: drafted.body }),
      failure: t('edit.draftErrorTitle'),
    },
  );
  // The `unitId!` in the call above relies on this check, so `run` shouldn't be handed out on its
  // own. Both fields are judged together, and one that is filled in gets `false` instead of a
  // text.
  const start = () => {
    if (unitId && conduct.trim()) return void run();
    refuse({
      unitId: !unitId && t('edit.missingUnitBody'),
      conduct: !conduct.trim() && t('edit.missingDescriptionBody'),
    });
  };
  return { start, busy };
}
