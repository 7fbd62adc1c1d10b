import { StyleSheet, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, ICON_SIZES } from '@/config/theme';
import { renderIcon, type IconSource } from './Icon';
import { areHuge } from './layout/letters';

interface Props {
  icon: IconSource;
  color?: string;
  /** The tile's width and height; the icon's size follows from it. */
  size?: number;
  round?: boolean;
  /** The opacity of the tile's background. */
  tint?: number;
  /** Beside a text: left out where huge letters need its room. */
  givesWay?: boolean;
}

/** An icon on a square tinted in its colour, at the start of a row or on a card. */
export const IconTile = ({ icon, color = COLORS.accent, size = 36, round, tint = 0.14, givesWay }: Props) =>
  givesWay && areHuge() ? null : (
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
