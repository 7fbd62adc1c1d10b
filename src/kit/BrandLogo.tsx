import { useState } from 'react';
import { Image, Platform, StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { logo } from '@/platform/logo';
import { useSeason, type SeasonKey } from '@/session/season';
import { Drawn } from './Drawn';

interface Props {
  size: number;
  rounded?: number;
  style?: StyleProp<ViewStyle>;
  /** False: no seasonal dress. */
  decorate?: boolean;
  /** Wears this season instead of the current one; null for none. */
  season?: SeasonKey | null;
}

/** The app's icon, dressed for the season. */
export default function BrandLogo({ size, rounded = Math.round(size * 0.25), style, decorate = true, season }: Props) {
  const { season: current } = useSeason();
  // Browsers fetch the picture first: a hat without a head looks odd.
  const [drawn, setDrawn] = useState(Platform.OS !== 'web');
  const worn = season !== undefined ? season : decorate ? current : null;
  return (
    <View style={[{ width: size, height: size }, style]}>
      <Image
        source={logo}
        style={{ width: size, height: size, borderRadius: rounded }}
        resizeMode="contain"
        onLoad={() => setDrawn(true)}
        accessibilityIgnoresInvertColors
        accessible={false}
      />
      {worn && drawn ? (
        <View aria-hidden style={styles.dress}>
          <Drawn>
            {({ SEASONS }) => {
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
