/*
 * Draws the frame that the privacy gate and the version gate share: an icon in a round badge, a
 * heading, a text and the controls passed as children. It keeps no state and doesn't decide when
 * it is shown; the caller lays it over the app and brings the backdrop.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { Icon, type IconName } from '@/kit/Icon';

interface Props {
  icon: IconName;
  title: string;
  body: string;
  /**
   * An upper limit only: the card's width is 100%, so on a narrow phone it fills what the parent's
   * padding leaves.
   */
  maxWidth: number;
  /** The card's links and buttons. */
  children: ReactNode;
}

/** The card in the middle of the screen while a gate covers the app. */
export const GateCard = ({ icon, title, body, maxWidth, children }: Props) => (
  <View style={[styles.card, { maxWidth }]}>
    {/* With large letters, the buttons are reached by scrolling. */}
    <ScrollView persistentScrollbar contentContainerStyle={styles.content}>
      <View style={styles.badge}>
        <Icon name={icon} size={32} color={COLORS.accent} />
      </View>
      <Text style={styles.title} role="heading">
        {title}
      </Text>
      <Text style={styles.body}>{body}</Text>
      {children}
    </ScrollView>
  </View>
);

/**
 * `maxHeight` is a share of the parent, so the parent needs a height of its own.
 */
const styles = StyleSheet.create({
  card: {
    width: '100%',
    maxHeight: '90%',
    borderRadius: RADIUS.xl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  content: { alignItems: 'center', gap: SPACING.lg, padding: SPACING.xl },
  badge: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.overlayAccent,
  },
  title: { ...TYPOGRAPHY.h3, color: COLORS.text, textAlign: 'center' },
  body: { ...TEXTS.quiet, textAlign: 'center' },
});
