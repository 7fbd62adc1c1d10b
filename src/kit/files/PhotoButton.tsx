import { useState } from 'react';
import { Platform } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { text, useTranslation } from '@/i18n/text';
import { Button } from '../Button';
import { TakePhoto } from '../codes/TakePhoto';
import { Sheet } from '../layout/Sheet';
import type { FileSource, Notice } from './pickFiles';

interface Props {
  title: string;
  disabled: boolean;
  refused: Notice;
  failed: Notice;
  /** A photo's name, if the system gives it none. */
  unnamed: string;
  /** The `add` of `useFiles`. */
  onAdd: (photo: FilePart | FileSource) => Promise<unknown>;
}

/**
 * A button that takes a photo for a form whose content mustn't get lost: on phones the camera opens within the app, for
 * the reason that `TakePhoto` gives. Browsers keep the page while their camera is open.
 *
 *     <PhotoButton title={t('takePhoto')} onAdd={files.add} … />
 */
export function PhotoButton({ title, disabled, refused, failed, unnamed, onAdd }: Props) {
  const { t } = useTranslation('files');
  const [isOpen, setOpen] = useState(false);
  const close = () => setOpen(false);
  const open = () => {
    if (Platform.OS === 'web') void onAdd({ from: 'camera', refused, failed, unnamed });
    else setOpen(true);
  };
  return (
    <>
      <Button title={title} icon="camera" variant="outline" size="large" fullWidth disabled={disabled} onPress={open} />
      <Sheet visible={isOpen} onClose={close} title={t('photo')}>
        <TakePhoto
          onPhoto={(photo) => {
            close();
            void onAdd(photo);
          }}
          onCancel={close}
          opening={text('patrol:scan.openingCamera')}
          refused={refused}
          failed={failed}
        />
      </Sheet>
    </>
  );
}
