import { gymAPI } from '../../../../api/gym';
import type { FilePart } from '../../../../api/multipart';
import { useTranslation } from '../../../../i18n/text';
import { useForm } from '../../../../kit/useForm';

const EMPTY = { description: '', photos: [] as readonly FilePart[] };
const SHORTEST = 8;

/** A routine asked for in one's own words, perhaps for another place than the gym. */
export function useNewRoutine(reload: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const form = useForm(EMPTY, {
    check: ({ description }) => ({ description: description.trim().length < SHORTEST && t('admin.customNeedDesc') }),
    send: ({ description, photos: [photo] }) => gymAPI.generateCustomRoutine(description.trim(), photo),
    failure: t('admin.actionFail'),
    success: t('admin.customDone'),
    done: () => {
      form.fill(EMPTY);
      return reload();
    },
    leave: false,
  });
  return form;
}
export type NewRoutine = ReturnType<typeof useNewRoutine>;
