import { StyleSheet } from 'react-native';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { openFile } from '@/kit/files/useFileViewer';

/** To what was attached to a measure or a defence, if anything was. */
export function FileLink({ path }: { path?: string }) {
  const { t } = useTranslation('expediente');
  if (!path) return null;
  return (
    <Button
      title={t('detail.viewAttachment')}
      icon="paperclip"
      variant="text"
      size="small"
      onPress={() => void openFile(path, t('detail.attachOpenError'))}
      style={styles.link}
    />
  );
}

const styles = StyleSheet.create({ link: { alignSelf: 'flex-start', paddingHorizontal: 0 } });
