import { StyleSheet, View } from 'react-native';
import type { PaymentProof } from '../../../api/comprobantes';
import { COLORS, RADIUS } from '../../../config/theme';
import { scanOf } from '../../../kit/files/file';
import { FileIcon, Thumbnail } from '../../../kit/files/Thumbnail';

/** What a proof looks like, small, in a list. */
export function ProofPicture({ proof: { fileUrl, fileType } }: { proof: PaymentProof }) {
  const scan = scanOf(fileUrl, fileType);
  const icon = <FileIcon file="" size={24} />;
  return (
    <View style={styles.frame}>
      {scan ? (
        <Thumbnail file={scan.file} isPicture={!scan.isPdf}>
          {icon}
        </Thumbnail>
      ) : (
        icon
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceHighlight,
    overflow: 'hidden',
  },
});
