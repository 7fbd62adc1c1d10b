import { StyleSheet, View } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { Icon, type IconName } from '../Icon';
import type { AnyFile } from './file';
import { Thumbnail } from './Thumbnail';

interface Props {
  file?: AnyFile | null;
  /** Shown if there is no picture, or it can't be loaded. */
  icon: IconName;
  size?: number;
}

/** A small picture beside the texts of a row or a card. */
export const PictureTile = ({ file, icon, size = 48 }: Props) => (
  <View style={[styles.tile, { width: size, height: size }]}>
    <Thumbnail isPicture file={file ?? ''}>
      <Icon name={icon} size={size * 0.42} color={COLORS.textTertiary} />
    </Thumbnail>
  </View>
);

const styles = StyleSheet.create({
  tile: {
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.sm,
    backgroundColor: COLORS.surfaceHighlight, // it shows on every kind of card
    overflow: 'hidden',
  },
});
