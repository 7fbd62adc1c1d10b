import { useState } from 'react';
import { Image, Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { logo } from '@/platform/logo';
import { useSeason, type SeasonKey } from '@/session/season';
import { Drawn } from './Drawn';

interface Props {
  size: number;
  rounded?: number;
  /** False leaves out the current season's decoration, not that of a given `season`. */
  decorate?: boolean;
  /** Decorated for this season instead of the current one; null for no decoration. */
  season?: SeasonKey | null;
  style?: StyleProp<ViewStyle>;
}

/** The app's icon, with the current season's decoration. */
export default function BrandLogo({ size, rounded = Math.round(size * 0.25), decorate = true, season, style }: Props) {
  const { season: current } = useSeason();
  // Browsers may load the icon later than its decoration: a hat without a head looks odd.
  const [hasIcon, setHasIcon] = useState(Platform.OS !== 'web');
  const worn = season === undefined ? decorate && current : season;
  return (
    <View style={[{ width: size, height: size }, style]}>
      <Image
        source={logo}
        style={{ width: size, height: size, borderRadius: rounded }}
        resizeMode="contain"
        onLoad={() => setHasIcon(true)}
        accessibilityIgnoresInvertColors
        accessible={false}
      />
      {worn && hasIcon ? (
        <View aria-hidden style={styles.dress}>
          <Drawn>
            {({ SEASONS }) => {
              if (!Object.hasOwn(SEASONS, worn)) return null; // one that this version doesn't know
              const { LogoDecoration, accent } = SEASONS[worn];
              return <LogoDecoration size={size} color={accent} />;
            }}
          </Drawn>
        </View>
      ) : null}
    </View>
  );
}

/** The season's faint motif in the corner of a header. Make it the first child: everything else has to lie above it. */
export function SeasonHeaderMotif({ style }: { style?: StyleProp<ViewStyle> }) {
  const { season } = useSeason();
  if (!season) return null;
  return (
    <View aria-hidden style={[styles.motif, style]}>
      <Drawn>
        {({ SEASONS }) => {
          const { HeaderMotif } = SEASONS[season];
          return <HeaderMotif />;
        }}
      </Drawn>
    </View>
  );
}

const styles = StyleSheet.create({
  dress: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  motif: { position: 'absolute', top: 0, right: 0, opacity: 0.22, pointerEvents: 'none' },
});
