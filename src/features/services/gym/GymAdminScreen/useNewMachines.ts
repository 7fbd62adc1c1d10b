import { useState } from 'react';
import { gymAPI, type NewEquipment } from '@/api/gym';
import { useTranslation } from '@/i18n/text';
import { toast } from '@/kit/feedback';
import { pickFiles } from '@/kit/files/pickFiles';
import { unlessOffline } from '@/kit/forms/unlessOffline';
import { useAction } from '@/kit/forms/useAction';
import { useForm, type FormEntry } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';

/** Photos that can be chosen at once. More can be added afterwards. */
const MOST = 20;

const isNameless = ({ label }: NewEquipment) => !label.trim();

/** Machines that are stored together. The first one's name stands for all. */
interface Sent {
  name: string;
  machines: readonly NewEquipment[];
}

const send = async ({ machines }: Sent) => void (await gymAPI.addEquipment([...machines]));
/**
 * After a lost response, sends only the machines that the server doesn't have. Several may have the same name, so each
 * stored one counts for one.
 */
async function sendOthers(sent: Sent, former: readonly string[]) {
  const machines = await gymAPI.listEquipment();
  const stored = machines.filter(({ _id }) => !former.includes(_id)).map(({ name }) => name);
  const others = sent.machines.filter(({ label }) => {
    const at = stored.indexOf(label);
    if (at >= 0) stored.splice(at, 1);
    return at < 0;
  });
  if (others.length) await send({ ...sent, machines: others });
}

/** Photos of new machines, which are named and then saved together. */
export function useNewMachines(reload: () => Promise<void>) {
  const { t } = useTranslation('gym');
  const [isRefused, setRefused] = useState(false);
  const store = useSendOnce({
    kind: 'gym machines',
    send,
    list: gymAPI.listEquipment,
    isSame: (made, sent) => made.name === sent.name,
    correct: (_, sent, former) => sendOthers(sent, former),
    nameOf: ({ name }) => name,
  });
  const form = useForm(
    { photos: [] as readonly NewEquipment[] },
    {
      check: ({ photos }) => ({
        photos: photos.map((photo) => ({ label: isNameless(photo) && t('admin.nameRequired') })),
      }),
      send: ({ photos }) => {
        const machines = photos.map((photo) => ({ ...photo, label: photo.label.trim() }));
        return store({ name: machines[0].label, machines });
      },
      failure: t('admin.actionFail'),
      about: ({ photos }) => photos.map(({ label }) => label.trim()).join(', '),
      success: (_, { photos }) => t('admin.equipmentSaved', { count: photos.length }),
      done: (_, { photos: sent }) => {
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
