/*
 * Renders a heading of one or two lines, each cut off rather than wrapped. Screen readers get both
 * texts as one heading joined by a comma; an empty meta is filtered out, so neither a blank line
 * nor a trailing comma remains.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS } from '@/config/theme';

/** The title of a conversation: the other person's name above their role and unit. */
export function ChatHeaderTitle({ name, meta }: { name: string; meta: string }) {
  return (
    <View accessible role="heading" aria-label={[name, meta].filter(Boolean).join(', ')} style={styles.title}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
      {!!meta && (
        <Text numberOfLines={1} style={styles.meta}>
          {meta}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  title: { maxWidth: 240, alignItems: 'center' },
  name: { fontFamily: FONTS.semiBold, fontSize: 16, color: COLORS.text },
  meta: { fontFamily: FONTS.regular, fontSize: 12, color: COLORS.textSecondary },
});
