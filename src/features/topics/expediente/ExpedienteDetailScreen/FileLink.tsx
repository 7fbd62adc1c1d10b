import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { useFileViewer } from '@/kit/files/useFileViewer';

interface Props {
  path?: string;
  /** For what is always a picture, whatever its address says. */
  isPicture?: boolean;
}

/** To what was attached to a measure or a defence, if anything was. */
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
