import { useRef, useState } from 'react';
import { beforeSending } from '@/api/client';
import { gymAPI, type GymEquipment, type NewEquipment } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { pickFiles } from '@/kit/files/pickFiles';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { unlessOffline } from '@/kit/forms/unlessOffline';
import { useAction } from '@/kit/forms/useAction';
import { useForm, type FormEntry } from '@/kit/forms/useForm';

/** Photos that can be chosen at once. More can be added afterwards. */
const MOST = 20;

const isNameless = ({ label }: NewEquipment) => !label.trim();

/** The machines that aren't stored yet. Several may have the same name, so each stored one counts for one. */
function without(stored: readonly GymEquipment[], machines: readonly NewEquipment[]) {
  const names = stored.map(({ name }) => name);
  return machines.filter(({ label }) => {
    const at = names.indexOf(label);
    if (at >= 0) names.splice(at, 1);
    return at < 0;
  });
}

/** Photos of new machines, which are named and then saved together. */
export function useNewMachines(reload: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const [isRefused, setRefused] = useState(false);
  /** The ids of the machines from before the first attempt to save these photos: its answer may have got lost. */
  const former = useRef<readonly string[]>(undefined);
  const form = useForm(
    { photos: [] as readonly NewEquipment[] },
    {
      check: ({ photos }) => ({
        photos: photos.map((photo) => ({ label: isNameless(photo) && t('admin.nameRequired') })),
      }),
      send: async ({ photos }) => {
        const machines = photos.map((photo) => ({ ...photo, label: photo.label.trim() }));
        const findMissing = async () => {
          const all = await gymAPI.listEquipment();
          const before = (former.current ??= all.map(({ _id }) => _id));
          const stored = all.filter(({ _id }) => !before.includes(_id));
          return without(stored, machines);
        };
        const missing = await beforeSending(findMissing());
        if (!missing.length) return;
        await gymAPI.addEquipment(missing).catch(afterLostAnswer(async () => !(await findMissing()).length));
      },
      failure: t('admin.actionFail'),
      about: ({ photos }) => photos.map(({ label }) => label.trim()).join(', '),
      success: (_, { photos }) => t('admin.equipmentSaved', { count: photos.length }),
      done: (_, { photos: sent }) => {
        former.current = undefined;
        // Photos that were added while these were being saved stay.
        for (const photo of form.entries('photos')) {
          if (sent.some(({ uri }) => uri === photo.values.uri)) photo.remove();
        }
        return reload();
      },
      changed: ({ photos }) => photos.length > 0,
      leave: false,
    },
  );
  const photos = form.entries('photos');

  const detect = useAction((photo: FormEntry<NewEquipment>) => gymAPI.detectEquipment(photo.values), {
    busyKey: ({ key }) => key,
    failure: unlessOffline(t('admin.detectFail')),
    done: (name, photo) => (name ? photo.set({ label: name }) : toast.info(t('admin.detectFail'))),
  });

  return {
    photos,
    busy: form.busy,
    dirty: form.dirty,
    detect,
    /** Missing names are marked only once somebody has tried to save without them. */
    errorOf: (photo: NewEquipment) => (isRefused && isNameless(photo) ? t('admin.nameRequired') : undefined),
    async pick() {
      const files = await pickFiles(
        {
          from: 'gallery',
          unnamed: 'gym.jpg',
          refused: { title: t('admin.permTitle'), message: t('admin.permMsg') },
          failed: t('admin.actionFail'),
        },
        { most: MOST },
      );
      if (!form.values.photos.length) former.current = undefined;
      for (const file of files) form.add('photos', { ...file, label: '' });
    },
    save() {
      const count = form.values.photos.filter(isNameless).length;
      setRefused(count > 0);
      if (count) toast.error(t('admin.missingNames', { count }));
      form.submit(); // with names missing, this only scrolls to the first of them
    },
  };
}
export type NewMachines = ReturnType<typeof useNewMachines>;
