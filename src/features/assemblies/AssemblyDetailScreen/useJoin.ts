/*
 * Sends the join request and enters the assembly once it has succeeded. If the answer is lost, the
 * attendance list settles whether it went through, so someone already joined isn't shown an error.
 */
import { assemblyAPI } from '@/api/assembly';
import { useTranslation } from '@/i18n/text';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { useAuth } from '@/session/session';
import { isAttending } from '../assembly';

/** Joins an assembly, then calls `enter`. After a lost response, whoever is on the attendance list has joined. */
export function useJoin(assemblyId: string, title: string | undefined, enter: () => void) {
  const { t } = useTranslation('assemblies');
  const { user } = useAuth();
  return useAction(
    () =>
      assemblyAPI.join(assemblyId, '', '').catch(
        afterLostAnswer(async () => {
          // Read afresh from the server; an answer without a list counts as nobody attending.
          const { attendance } = await assemblyAPI.getAttendance(assemblyId);
          return isAttending(attendance ?? [], user?._id);
        }),
      ),
    {
      // May be undefined, as the caller sets up this action before the assembly is loaded.
      about: () => title,
      show: 'dialog',
      failureTitle: t('detail.joinErrorTitle'),
      failure: t('detail.joinError'),
      whenInFront: enter,
    },
  );
}
