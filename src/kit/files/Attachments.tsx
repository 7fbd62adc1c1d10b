import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { addressOf, isImageMedia, nameOf, type AnyFile } from './file';
import { FileChip } from './FileChip';
import { FileTile } from './FileTile';
import { useFileViewer } from './useFileViewer';

interface Props {
  files?: readonly AnyFile[] | null;
  /** The name of each for screen readers, instead of the usual one. */
  labelOf?: (name: string) => string;
}

/**
 * Shows the files of a stored record: pictures as tiles, the others by name. A press opens them.
 *
 *     <Attachments files={report.media} />
 */
export function Attachments({ files, labelOf }: Props) {
  const { t } = useTranslation('files');
  const { open, viewer } = useFileViewer();
  if (!files?.length) return null;
  return (
    <View style={styles.files}>
      {files.map((file, index) => {
        const name = nameOf(file) || t('file');
        return isImageMedia(file) && addressOf(file) ? (
          <FileTile
            key={index}
            file={file}
            label={labelOf?.(name) ?? t('openImage', { name })}
            onPress={() => open(file)}
          />
        ) : (
          <FileChip
            key={index}
            file={file}
            label={labelOf?.(name) ?? t('openFile', { name })}
            onPress={() => open(file)}
          />
        );
      })}
      {viewer}
    </View>
  );
}

const styles = StyleSheet.create({
  files: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: SPACING.sm },
});
