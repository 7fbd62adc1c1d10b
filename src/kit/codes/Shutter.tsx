import { StyleSheet, Text } from 'react-native';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '../Button';

export type CameraState = 'opening' | 'live' | 'taking';

interface Props {
  state: CameraState;
  /** Shown until the camera is ready. */
  opening: string;
  onPress: () => void;
}

/** The button below a camera's live picture that takes the photo. */
export function Shutter({ state, opening, onPress }: Props) {
  const { t } = useTranslation('files');
  return (
    <>
      {state === 'opening' && <Text style={styles.text}>{opening}</Text>}
      <Button
        title={t('takePhoto')}
        icon="camera"
        size="large"
        fullWidth
        disabled={state === 'opening'}
        loading={state === 'taking'}
        onPress={onPress}
      />
    </>
  );
}

const styles = StyleSheet.create({ text: { ...TEXTS.quiet, textAlign: 'center' } });
