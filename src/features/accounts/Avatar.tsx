/*
 * Draws a circle of the asked size for a person: `mediaUrl` decides, by giving a URL or not,
 * between an image and a bordered circle with letters.
 */
import { Image, StyleSheet, Text, View } from 'react-native';
import type { User } from '../../api/records';
import { COLORS, FONTS } from '../../config/theme';
import { mediaUrl } from '../../kit/media';

interface Props {
  user: Pick<User, 'firstName' | 'lastName'> | null;
  /** The photo's media path. */
  photo?: string | null;
  size: number;
}

/** A person's photo, else their initials. */
export function Avatar({ user, photo, size }: Props) {
  const uri = mediaUrl(photo);
  // Half the side as radius makes the square a circle: a size of 40 gives 20.
  const round = { width: size, height: size, borderRadius: size / 2 };
  if (uri) return <Image source={{ uri }} style={[styles.photo, round]} accessible={false} />;
  // Spreading splits the name by code points, so a first character outside the basic plane isn't
  // cut in half. A missing or empty name adds nothing: "Ana" without a last name gives "A", and no
  // user an empty circle.
  const initials = [user?.firstName, user?.lastName].map((name) => [...(name ?? '')][0] ?? '').join('');
  // The letters follow the circle, not the system's font scale, or they could outgrow it: a size
  // of 50 gives 18.
  return (
    <View style={[styles.photo, styles.initials, round]}>
      <Text allowFontScaling={false} style={[styles.text, { fontSize: size * 0.36 }]}>
        {initials}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  photo: { backgroundColor: COLORS.surfaceHighlight },
  initials: { alignItems: 'center', justifyContent: 'center', borderWidth: 2, borderColor: COLORS.accent },
  text: { fontFamily: FONTS.bold, color: COLORS.textAccent },
});
