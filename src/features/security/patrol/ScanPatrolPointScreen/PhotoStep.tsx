/*
 * Asks for a photo of the point that was just scanned. `TakePhoto` handles the camera and hands
 * the picture to `onPhoto`; this step adds the point's name, the prompt and a way out. It keeps no
 * state, so the parent decides what follows a photo or a cancel.
 */
import { StyleSheet, Text } from 'react-native';
import type { FilePart } from '@/api/multipart';
import type { ControlPoint } from '@/api/patrol';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { TakePhoto } from '@/kit/codes/TakePhoto';
import { Heading } from '@/kit/Heading';
import { IconTile } from '@/kit/IconTile';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';

interface Props {
  point: ControlPoint;
  /**
   * Comes from the parent, so a light turned on while scanning stays on for the photo.
   */
  torch: boolean;
  onPhoto: (photo: FilePart) => void;
  onCancel: () => void;
}

export function PhotoStep({ point, torch, onPhoto, onCancel }: Props) {
  const { t } = useTranslation('patrol');
  // The prompt uses `||` rather than `??`, so an empty one also gives way to the general text with
  // the point's name.
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.content}>
      <IconTile icon="camera" size={56} round />
      <Heading style={styles.centred}>{point.name}</Heading>
      <Text style={styles.text}>{point.photoPrompt || t('scan.photoPromptFallback', { name: point.name })}</Text>
      <TakePhoto
        onPhoto={onPhoto}
        onCancel={onCancel}
        torch={torch}
        opening={t('scan.openingCamera')}
        refused={{ title: t('scan.permissionRequired'), message: t('scan.cameraPermMsg') }}
        failed={{ title: t('error'), message: t('scan.cameraOpenError') }}
      />
      <Button title={t('cancel')} variant="text" onPress={onCancel} />
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: SPACING.md },
  centred: { textAlign: 'center' },
  text: { ...TEXTS.quiet, textAlign: 'center' },
});
