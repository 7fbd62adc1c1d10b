import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { useFileViewer } from '@/kit/files/useFileViewer';

interface Props {
  path?: string;
  /** Shows it as a picture even if its address doesn't end like one. */
  isPicture?: boolean;
}

/** Opens the file attached to a measure or a defence. Renders nothing where there is none. */
export function FileLink({ path, isPicture }: Props) {
  const { t } = useTranslation('expediente');
  const { open, viewer } = useFileViewer();
  if (!path) return null;
  return (
    <>
      <Button
        title={t('detail.viewAttachment')}
        icon="paperclip"
        variant="text"
        size="small"
        onPress={() => void open(path, { isPicture, failed: t('detail.attachOpenError') })}
        style={styles.link}
      />
      {viewer}
    </>
  );
}

const styles = StyleSheet.create({ link: { alignSelf: 'flex-start', paddingHorizontal: 0 } });
