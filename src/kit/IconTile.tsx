import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, ICON_SIZES } from '@/config/theme';
import { renderIcon, type IconSource } from './Icon';

interface Props {
  icon: IconSource;
  color?: string;
  /** Of the tile; its icon follows. */
  size?: number;
  round?: boolean;
  /** How much of the icon's colour the tile has. */
  tint?: number;
}

/** An icon on a tile of its own colour, before a row or on a card. */
export const IconTile = ({ icon, color = COLORS.accent, size = 36, round = false, tint = 0.14 }: Props) => (
  <View
    style={[
      styles.tile,
      { width: size, height: size, borderRadius: size / (round ? 2 : 4), backgroundColor: withAlpha(color, tint) },
    ]}
  >
    {renderIcon(icon, color, size < 36 ? ICON_SIZES.xs : size < 48 ? ICON_SIZES.sm : size / 2)}
  </View>
);

const styles = StyleSheet.create({ tile: { alignItems: 'center', justifyContent: 'center' } });
