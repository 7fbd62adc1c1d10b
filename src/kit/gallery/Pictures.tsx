/*
 * Tries out what deals with pictures, codes, sharing and sound: logos, covers, a QR card, cameras,
 * and a voice recorder with playback. Results flow through local state. A scanned code is written
 * out as text, a finished recording becomes a play button, and a picture's address opens the one
 * lightbox at the end, whether it came from a button or from the camera. The cameras are mounted
 * just while their flags are on. Sharing the QR card works through a ref to the view around it, so
 * that view must be on screen first.
 */
import { useRef, useState } from 'react';
import { Text, View, type ViewInstance } from 'react-native';
import { COLORS, FONTS, TEXTS } from '@/config/theme';
import { SEASON_KEYS } from '@/session/season';
import { BigTitle } from '../BigTitle';
import BrandLogo from '../BrandLogo';
import { Button } from '../Button';
import { CodeCamera, type ScannedCode } from '../codes/CodeCamera';
import { QrShareCard } from '../codes/QrShareCard';
import { ScanFrame } from '../codes/ScanFrame';
import { TakePhoto } from '../codes/TakePhoto';
import { CopyChip } from '../CopyChip';
import { toast } from '../feedback';
import { StyleSwatches } from '../fields/StyleSwatches';
import { CoverField, type Cover } from '../files/CoverField';
import { GradientFill } from '../GradientFill';
import { ImageLightbox } from '../ImageLightbox';
import { ScreenContainer } from '../layout/ScreenContainer';
import { SEASONS } from '../season/seasons';
import { usePlayer } from '../usePlayer';
import { formatSeconds, useRecorder, type VoiceNote } from '../useRecorder';
import { copyableNumbers } from '../values/copyableNumbers';
import { callPhone, openWhatsApp, shareQrImage, shareText, smartLink } from '../values/share';
import { Example } from './Example';

/**
 * The line break is part of the text that goes along with the shared QR image.
 */
const MESSAGE = 'Tu pase\nMuéstralo en la garita';
const LINK = smartLink('eventos/YOGA');
const PICTURE = '/favicon.ico';

/**
 * Holds two numbers written differently, '6123-4567' with a hyphen and '223 4567' with a space, as
 * input for `copyableNumbers`.
 */
const NOTE = 'Yappy 6123-4567, o por teléfono: 223 4567.';
/**
 * `as const` keeps each `value` as a literal, from which the type of `look` below is derived. A
 * look added here widens that type by itself. The entries differ in shape: the first has an
 * `icon`, the others a `face`.
 */
const LOOKS = [
  { value: 'plain', name: 'Clásico', background: '#1F2740', color: '#DFC291', icon: 'megaphone' },
  { value: 'script', name: 'Neón', background: '#1B1850', color: '#9FE6FF', face: 'script' },
  { value: 'serif', name: 'Editorial', background: '#FBF8F1', color: '#8A6A1E', face: 'serif' },
  { value: 'poster', name: 'Póster', background: '#E8792B', color: '#1A0E05', face: 'poster' },
] as const;

export function Pictures() {
  // `null` means the lightbox has nothing to show, and closing it sets `null` again. Any other
  // value is the address to show, including one that leads to no picture.
  const [picture, setPicture] = useState<string | null>(null);
  // Undefined until the first code is read, which shows 'Nada leído'. `onCode` stores the result
  // without touching `scanning`, so the camera stays open, and a later code replaces the earlier
  // one.
  const [code, setCode] = useState<ScannedCode>();
  // Turning this off unmounts `CodeCamera` rather than hiding it. The code already read is kept
  // here and stays visible.
  const [scanning, setScanning] = useState(false);
  // The type is the union of the values in `LOOKS`: 'plain', 'script', 'serif' or 'poster'. The
  // value also serves as the help text under the swatches.
  const [look, setLook] = useState<(typeof LOOKS)[number]['value']>('plain');
  // 'area' names the usual cover, and the same word is the `kind` in the `usual` prop below; the
  // two must agree.
  const [cover, setCover] = useState<Cover<'area'>>({ kind: 'area' });
  const [taking, setTaking] = useState(false);
  // Holds the latest recording alone: a new one takes the place of the last. The play button
  // appears once there is one, labelled with its length.
  const [note, setNote] = useState<VoiceNote>();
  // Turns two texts into two handlers, matched by position: the first text belongs to `onRefused`,
  // the second to `onFailed`, so swapping the texts would swap the messages. The doubled arrow
  // matters: `map` calls the outer one at once, and the toast waits for the inner one to be
  // called.
  const [onRefused, onFailed] = ['Falta el permiso del micrófono', 'No se pudo grabar'].map(
    (words) => () => toast.error(words),
  );
  const recorder = useRecorder({ onRecorded: setNote, onRefused, onFailed });
  const { play } = usePlayer();
  // Points to the view around the QR card, which `shareQrImage` takes as its source, and is `null`
  // until that view is mounted. `collapsable={false}` on the view keeps Android from flattening it
  // away, which would leave no native view behind the ref.
  const card = useRef<ViewInstance>(null);
  // The fragment lets the lightbox stand beside the scrolling page instead of inside one sample,
  // as two of the samples open it.
  return (
    <>
      <ScreenContainer padded>
        <Example name="BrandLogo, and the motifs of headers" row>
          {[null, ...SEASON_KEYS].map((season) => (
            <BrandLogo key={season} size={64} season={season} />
          ))}
          {SEASON_KEYS.map((season) => {
            // Taken into a capitalised variable because JSX reads a lower-case tag as a built-in
            // element, and a tag can't contain an index such as `[season]`.
            const { HeaderMotif } = SEASONS[season];
            return <HeaderMotif key={season} />;
          })}
        </Example>
        <Example name="GradientFill">
          <View style={{ height: 60 }}>
            <GradientFill
              direction="horizontal"
              stops={[
                { offset: 0, color: COLORS.accent },
                { offset: 1, color: COLORS.info, opacity: 0.3 },
              ]}
            />
          </View>
        </Example>
        <Example name="CoverField, StyleSwatches: how events and announcements look">
          <CoverField
            label="Portada"
            help="Puedes subir una propia."
            cover={cover}
            onCover={setCover}
            usual={{ kind: 'area', label: 'Foto del área', picture: null }}
            upload="Subir mi foto"
            change="Mi foto · cambiar"
            refused="Permite el acceso a tus fotos."
          />
          <StyleSwatches label="Estilo" help={look} options={LOOKS} value={look} onChange={setLook} />
        </Example>
        <Example name="BigTitle: its longest word stays whole">
          <BigTitle style={{ fontFamily: FONTS.black, fontSize: 44, lineHeight: 46, color: COLORS.text }}>
            Taller intergeneracional
          </BigTitle>
        </Example>
        <Example name="CopyChip, one for each of the copyableNumbers in a text">
          <Text style={TEXTS.plain}>{NOTE}</Text>
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8 }}>
            {copyableNumbers(NOTE).map((number) => (
              <CopyChip shown key={number} number={number} words="events:detail" color="#FFF" background="#3A4460" />
            ))}
          </View>
        </Example>
        <Example name="ImageLightbox" row>
          <Button title="Ver imagen" variant="outline" onPress={() => setPicture(PICTURE)} />
          <Button title="Una que falta" variant="outline" onPress={() => setPicture('/api/nothing.png')} />
        </Example>
        <Example name="QrShareCard">
          <View ref={card} collapsable={false} style={{ alignSelf: 'center' }}>
            <QrShareCard
              qrValue="VISIT-123"
              propertyName="Torres del Mar"
              title="Ana Ñúñez"
              lines={['Hoy, lun 5 ene', null, 'Torre A · Piso 12 · 12B']}
              hint="Muestra este código en la garita"
            />
          </View>
          <Button title="Compartir" icon="share-2" onPress={() => void shareQrImage(card, { message: MESSAGE })} />
        </Example>
        <Example name="shareText, openWhatsApp, callPhone, writeEmail, openWebsite, findOnMap" row>
          <Button title="Enlace" icon="link" variant="outline" onPress={() => shareText(`Yoga — ${LINK}`, LINK)} />
          <Button title="WhatsApp" variant="outline" onPress={() => openWhatsApp('Hola', '6123-4567')} />
          <Button title="Llamar" icon="phone" variant="outline" onPress={() => callPhone('6123-4567')} />
        </Example>
        <Example name="CodeCamera, under a ScanFrame">
          <Button title={scanning ? 'Cerrar la cámara' : 'Escanear'} onPress={() => setScanning(!scanning)} />
          {scanning && (
            <CodeCamera
              style={{ height: 320 }}
              types={['qr', 'pdf417', 'code128']}
              onCode={setCode}
              waiting="Cargando cámara..."
              access={{ title: 'Acceso a la cámara', message: 'Para escanear códigos', action: 'Permitir' }}
            >
              <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' }}>
                <ScanFrame size={200} />
              </View>
            </CodeCamera>
          )}
          <Text style={TEXTS.plain}>{code ? `${code.type}: ${code.text}` : 'Nada leído'}</Text>
        </Example>
        <Example name="TakePhoto">
          {taking ? (
            <TakePhoto
              onPhoto={({ uri }) => {
                // Taking the camera away and opening the lightbox happen together: React batches
                // both updates into one render, so the photo appears as the "Tomar una foto"
                // button returns. On cancel the flag alone is reset, and `picture` stays as it
                // was.
                setTaking(false);
                setPicture(uri);
              }}
              onCancel={() => setTaking(false)}
              opening="Abriendo cámara..."
              refused="Falta el permiso de la cámara"
              failed="No se pudo abrir la cámara"
            />
          ) : (
            <Button title="Tomar una foto" onPress={() => setTaking(true)} />
          )}
        </Example>
        <Example name="useRecorder, usePlayer" row>
          {recorder.isRecording ? (
            <Button title={`Detener ${formatSeconds(recorder.seconds)}`} variant="danger" onPress={recorder.stop} />
          ) : (
            <Button title="Grabar" icon="mic" onPress={recorder.start} />
          )}
          {note && (
            <Button title={formatSeconds(note.seconds)} icon="play" variant="outline" onPress={() => play(note.uri)} />
          )}
        </Example>
      </ScreenContainer>
      <ImageLightbox uri={picture} onClose={() => setPicture(null)} caption="El ícono" fileName="ícono 1.ico" />
    </>
  );
}
