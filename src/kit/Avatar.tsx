import { useState } from 'react';
import { Image, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';
import { mediaUrl } from './values/media';

interface Props {
  /** Whole, or in its parts where the record has them apart: "Ana María", "Díaz" is AD. */
  name: string | undefined | (string | undefined)[];
  /** The photo's media path. */
  photo?: string | null;
  size?: number;
  /** For somebody who is no longer, or not yet, active. */
  dimmed?: boolean;
}

export const AVATAR_SIZE = 44;

/** A person's photo, else their initials. */
export function Avatar({ name = '', photo, size = AVATAR_SIZE, dimmed = false }: Props) {
  const uri = mediaUrl(photo);
  const [broken, setBroken] = useState<string>();
  const round = { width: size, height: size, borderRadius: size / 2 };
  if (uri && uri !== broken) {
    return (
      <Image
        source={{ uri }}
        onError={() => setBroken(uri)}
        style={[styles.photo, round, dimmed && styles.faint]}
        accessible={false}
      />
    );
  }
  const names = typeof name === 'string' ? name.split(' ').filter(Boolean).slice(0, 2) : name;
  return (
    <View aria-hidden style={[styles.photo, styles.initials, round, dimmed && styles.dimmed]}>
      <Text allowFontScaling={false} style={[styles.text, { fontSize: size * 0.36 }, dimmed && styles.dimmedText]}>
        {names.map((part) => [...(part ?? '')][0]).join('')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { backgroundColor: COLORS.surfaceHighlight },
  faint: { opacity: 0.5 },
  initials: { alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderColor: COLORS.accent },
  dimmed: { borderColor: COLORS.gray500 },
  text: { fontFamily: FONTS.bold, color: COLORS.textAccent },
  dimmedText: { color: COLORS.gray700 },
});
