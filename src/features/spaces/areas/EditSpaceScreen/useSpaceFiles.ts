/*
 * Sends an area's photo and manuals to the server as soon as the user has picked them, and keeps
 * what the server holds in two local states. The pick methods open a picker and pass the choice to
 * an action, whose `done` replaces the state with what the returned area says. Removing a manual
 * works the other way round: the answer is ignored and the one entry is filtered out locally. Both
 * states start from the area given at first render and don't follow later changes of it.
 */
import { useState } from 'react';
import type { PickedFile } from '@/api/multipart';
import type { Attachment } from '@/api/records';
import { spacesAPI, type Space } from '@/api/spaces';
import { useTranslation } from '@/i18n/text';
import { pickFiles } from '@/kit/files/pickFiles';
import { afterLostAnswer, lookBriefly, replaceFile } from '@/kit/forms/lostAnswer';
import { unlessOffline } from '@/kit/forms/unlessOffline';
import { useAction } from '@/kit/forms/useAction';

const AT_ONCE = 5;
const MEGABYTES = 20;

/** An area's photo and manuals. They are stored as soon as they are chosen, whatever becomes of the form. */
export function useSpaceFiles({ _id, name, imageUrl, manuals }: Space) {
  const { t } = useTranslation('adminUsers');
  const [photo, setPhoto] = useState(imageUrl ?? '');
  const [files, setFiles] = useState<readonly Attachment[]>(manuals ?? []);

  const about = () => name;
  // Both uploads fall back on this read of the whole area when they have no usable answer of their
  // own.
  const read = async () => (await spacesAPI.getById(_id)).space;
  const sendPhoto = useAction(
    (file: PickedFile) =>
      replaceFile(
        async () => (await spacesAPI.uploadImage(_id, file)).space,
        read,
        (space) => space?.imageUrl,
      ),
    {
      about,
      success: t('spaceForm.imageSaved'),
      show: 'dialog',
      failureTitle: t('spaceForm.imageError'),
      failure: t('spaceForm.tryAgain'),
      done: (space) => space && setPhoto(space.imageUrl ?? ''),
    },
  );
  const sendManuals = useAction(
    async (chosen: PickedFile[]) => {
      // Tells whether an upload whose answer was lost has arrived. With A known and b.pdf and
      // c.pdf chosen, a record listing A and b.pdf gives false; one that also lists c.pdf gives
      // the area.
      const look = async () => {
        const space = await read();
        // Others may have added or removed some meanwhile.
        const added = (space.manuals ?? []).filter((each) => !files.some((known) => known._id === each._id));
        return chosen.every(({ name }) => added.some(({ originalName }) => originalName === name)) && { space };
      };
      const { space } = await spacesAPI.uploadManuals(_id, chosen).catch(afterLostAnswer(look));
      return space ?? lookBriefly(read);
    },
    {
      about,
      success: t('spaceForm.manual.uploaded'),
      show: 'dialog',
      failureTitle: t('common.error'),
      failure: unlessOffline(t('spaceForm.manual.uploadError')),
      // Takes the server's whole list, so manuals that others have added or removed show up too.
      done: (space) => space && setFiles(space.manuals ?? []),
    },
  );
  const removeManual = useAction((manual: Attachment) => spacesAPI.deleteManual(_id, manual._id ?? ''), {
    busyKey: (manual) => manual._id,
    ask: ({ originalName }) => ({
      title: t('spaceForm.manual.deleteTitle'),
      message: t('spaceForm.manual.deleteConfirm', { name: originalName || t('spaceForm.manual.label') }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ originalName }) => originalName,
    failure: t('spaceForm.manual.deleteError'),
    // Filters the list as it is by then, so two deletions that overlap don't bring back each
    // other's entry.
    done: (_, manual) => setFiles((all) => all.filter((each) => each._id !== manual._id)),
  });

  return {
    photo,
    manuals: files,
    isSendingPhoto: sendPhoto.busy,
    isSendingManuals: sendManuals.busy,
    async pickPhoto() {
      const [image] = await pickFiles({ from: 'gallery' });
      if (image) await sendPhoto.run(image);
    },
    async pickManuals() {
      const chosen = await pickFiles(
        { from: 'documents', kinds: ['pdf', 'image', 'doc', 'docx'], megabytes: MEGABYTES },
        { most: AT_ONCE },
      );
      if (chosen.length) await sendManuals.run(chosen);
    },
    removeManual: removeManual.run,
  };
}

export type SpaceFiles = ReturnType<typeof useSpaceFiles>;
