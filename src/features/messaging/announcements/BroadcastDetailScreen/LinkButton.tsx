/*
 * Draws the button that leads from an announcement to what it links to, with a fixed caption and,
 * if the link has a label, that label below on a limited number of lines. Where the press leads is
 * left to `onPress`.
 */
import { Pressable, StyleSheet, Text } from 'react-native';
import type { Broadcast } from '@/api/broadcasts';
import { FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { lineLimit } from '@/kit/layout/letters';
import type { BroadcastTheme } from '../styles';

interface Props {
  /**
   * Never null here: the caller has to check that the announcement has a link before it renders
   * the button.
   */
  link: NonNullable<Broadcast['link']>;
  /**
   * The theme's pair of background and text colour; both lines of text share the latter.
   */
  colors: BroadcastTheme['cta'];
  onPress: () => void;
}

/** Opens the class, event or assembly that is announced. */
export function LinkButton({ link: { kind, label }, colors: { bg, text: color }, onPress }: Props) {
  const { t } = useTranslation('broadcasts');
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [styles.button, { backgroundColor: bg }, pressed && styles.pressed]}
    >
      <Text style={[styles.title, { color }]}>
        {t(kind === 'EVENT' ? 'presentation.ctaEvent' : 'presentation.ctaAssembly')}
      </Text>
      {!!label && (
        <Text numberOfLines={lineLimit(1)} style={[styles.label, { color }]}>
          {label}
        </Text>
      )}
    </Pressable>
  );
}

/**
 * `minHeight` and not `height`, so that the button grows when there is a label or the letters are
 * large.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: 52,
    paddingHorizontal: SPACING.lg,
    paddingVertical: SPACING.sm,
    borderRadius: 14,
  },
  pressed: { opacity: 0.85 },
  title: { fontFamily: FONTS.bold, fontSize: 16, textAlign: 'center' },
  label: { fontFamily: FONTS.medium, fontSize: 13, textAlign: 'center' },
});
