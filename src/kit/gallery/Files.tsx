import { useState } from 'react';
import type { BrokerPhoto } from '@/api/broker';
import type { FilePart } from '@/api/multipart';
import { Button } from '../Button';
import { toast } from '../feedback';
import { Attachments } from '../files/Attachments';
import { FilesField } from '../files/FilesField';
import { TileButton } from '../files/FileTile';
import { PhotoButton } from '../files/PhotoButton';
import { pickFiles } from '../files/pickFiles';
import { PictureTile } from '../files/PictureTile';
import { useFileViewer } from '../files/useFileViewer';
import { WidePicture } from '../files/WidePicture';
import { ScreenContainer } from '../layout/ScreenContainer';
import { Example } from './Example';
import { wait } from './fakes';

/**
 * `as const` keeps words like 'camera' as literal types instead of plain strings. Two fields use
 * this list, the one for several files and the disabled one.
 */
const SEVERAL = [{ from: 'camera' }, { from: 'gallery' }, { from: 'documents', kinds: ['pdf', 'docx'] }] as const;
/**
 * The order matters: the first entry is also the stored photo to be replaced, the picture of a
 * tile and what the viewer opens. Two entries have no `mimetype`, so there only the name and the
 * address tell what they are.
 */
const STORED = [
  { url: '/favicon.ico', mimetype: 'image/x-icon', originalName: 'La entrada.ico' },
  { url: '/api/falta.jpg', originalName: 'Una que ya no está.jpg' },
  {
    url: '/api/privacy',
    mimetype: 'application/pdf',
    originalName: 'Reglamento de copropiedad 2027, con sus anexos.pdf',
  },
  { url: '/api/falta.xlsx', originalName: 'Cuotas.xlsx' },
];

/**
 * Keeps one photo marked as the cover as long as there are any. If none is marked, the first
 * becomes it: three fresh uploads get true, false, false, and when the cover is removed, the next
 * first one takes over. An empty list stays empty.
 */
const withCover = (photos: BrokerPhoto[]) =>
  photos.some(({ isPrimary }) => isPrimary) ? photos : photos.map((photo, index) => ({ ...photo, isPrimary: !index }));

export function Files() {
  // Shared by three examples: the single photo, the `PhotoButton` and the field that replaces a
  // stored one.
  const [one, setOne] = useState<FilePart[]>([]);
  const [several, setSeveral] = useState<FilePart[]>([]);
  // Starts with one document, so the list and the disabled field have something to show before
  // anything is picked.
  const [documents, setDocuments] = useState<FilePart[]>([{ uri: 'file:///acta.pdf', name: 'Acta.pdf', type: '' }]);
  // Changes from the field pass through `withCover`. The star doesn't need it, as it marks the
  // pressed photo and unmarks the others in one step.
  const [photos, setPhotos] = useState<BrokerPhoto[]>([]);
  // `viewer` has to be rendered somewhere on the page for `open` to show anything; here it stands
  // beside its button in the last example.
  const { open, viewer } = useFileViewer();

  // Stands in for an upload: it takes two seconds and returns one address per file, in the same
  // order. The results have no `isPrimary`, which is why the field's `onChange` has to choose a
  // cover.
  const store = async (files: FilePart[]) => {
    await wait(2000);
    // A way to see a failed upload: one file with "falla" in its name, in upper or lower case,
    // like "Falla.jpg", fails the whole batch.
    if (files.some(({ name }) => /falla/i.test(name))) throw new Error();
    return files.map(({ uri }) => ({ url: uri }));
  };
  const ask = async () => {
    const files = await pickFiles({ title: 'Adjuntar', ways: [{ from: 'camera' }, { from: 'gallery' }] }, { most: 3 });
    // Lists the name and type of each file on a line of its own; if nothing was picked, no message
    // appears.
    if (files.length) toast.info(files.map(({ name, type }) => `${name} (${type})`).join('\n'));
  };
  // `PhotoButton` hands `onAdd` one of two things: a photo that is ready, known by its `uri`, or a
  // way of picking that `pickFiles` still has to carry out. Either way the result replaces `one`
  // instead of being added to it.
  return (
    <ScreenContainer padded>
      <Example name="FilesField: one photo">
        <FilesField
          label="Foto"
          size={140}
          value={one}
          onChange={setOne}
          ways={[{ from: 'camera' }, { from: 'gallery' }]}
        />
      </Example>
      <Example name="PhotoButton: on phones, the camera opens within the app">
        <PhotoButton
          title="Tomar foto"
          disabled={false}
          refused="Falta el permiso de la cámara"
          failed="No se pudo abrir la cámara"
          unnamed="foto.jpg"
          onAdd={async (from) => setOne('uri' in from ? [from] : await pickFiles(from))}
        />
      </Example>
      <Example name="FilesField: replaces the stored photo">
        <FilesField
          label="Imagen"
          size={110}
          replaces
          present={STORED[0]}
          value={one}
          onChange={setOne}
          ways={[{ from: 'gallery', title: 'Cambiar imagen' }]}
        />
      </Example>
      <Example name="FilesField: several files of several kinds, to be sent with the form">
        <FilesField label="Adjuntos" required max={5} value={several} onChange={setSeveral} ways={SEVERAL} />
      </Example>
      <Example name="FilesField: documents by name">
        <FilesField
          asList
          label="Documentos"
          max={2}
          value={documents}
          onChange={setDocuments}
          ways={[{ from: 'documents', kinds: ['pdf'], megabytes: 1 }]}
        />
        <FilesField
          asList
          label="Comprobante"
          error="Adjunta el comprobante"
          value={[]}
          onChange={setDocuments}
          ways={[{ from: 'documents' }]}
        />
        <FilesField
          disabled
          label="Mientras se envía"
          max={3}
          value={documents}
          onChange={setDocuments}
          ways={SEVERAL}
        />
      </Example>
      <Example name="FilesField: uploaded as soon as they are picked; one is the cover">
        <FilesField
          addsInGrid
          label="Fotos"
          max={20}
          value={photos}
          onChange={(all) => setPhotos(withCover(all))}
          ways={[{ from: 'gallery', title: 'Agregar fotos' }]}
          upload={store}
          uploadFailed="No pudimos subir las fotos"
          removeLabel={(_, number) => `Quitar foto ${number}`}
          isMarked={(photo) => !!photo.isPrimary}
          tileButtons={(photo, number) => (
            <TileButton
              icon="star"
              corner="left"
              marked={photo.isPrimary}
              label={`Usar la foto ${number} como portada`}
              onPress={() => setPhotos(photos.map((other) => ({ ...other, isPrimary: other === photo })))}
            />
          )}
        />
      </Example>
      <Example name="pickFiles, asking how">
        <Button title="Adjuntar" icon="paperclip" variant="outline" onPress={() => void ask()} />
      </Example>
      <Example name="Attachments: a record's stored files">
        <Attachments files={STORED} />
      </Example>
      <Example name="WidePicture, with and without a picture">
        <WidePicture url="/favicon.ico" label="Salón de fiestas" height={120} />
        <WidePicture url={null} label="Salón de fiestas" icon="party-popper" height={80} />
      </Example>
      <Example name="PictureTile, in a row or on a card" row>
        <PictureTile file={STORED[0]} icon="wrench" size={64} />
        <PictureTile icon="wrench" size={64} />
        <PictureTile icon="map-pin" />
      </Example>
      <Example name="useFileViewer, behind anything that can be pressed">
        <Button title="Ver" variant="text" onPress={() => void open(STORED[0], { caption: 'Comprobante de pago' })} />
        {viewer}
      </Example>
    </ScreenContainer>
  );
}
