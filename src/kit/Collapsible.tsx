import { useRef, type ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View, type ViewInstance } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { leadToUnusable } from './fields/unusable';
import { Icon, type IconName } from './Icon';
import { lineLimit } from './layout/letters';
import { spokenHint } from './spokenHint';

interface Props {
  title: string;
  icon?: IconName;
  /** Shown below the title while it is closed: what is inside, in a few words. */
  summary?: string;
  /** What screen readers say a press does. */
  hint?: string;
  open: boolean;
  /** The icon at the end of the title while open, and while closed. */
  arrows?: readonly [open: IconName, closed: IconName];
  onChange: (open: boolean) => void;
  children?: ReactNode;
}

const ARROWS = ['chevron-up', 'chevron-down'] as const;

/** A part of a page that most people don't need: its title shows and hides it. */
export function Collapsible({ title, icon, summary, hint, open, arrows = ARROWS, onChange, children }: Props) {
  const part = useRef<ViewInstance>(null);
  const toggle = () => {
    // Closing unmounts the fields: an invalid input would be lost, and the form sent with the last valid one.
    if (!open || !leadToUnusable(part.current)) onChange(!open);
  };
  return (
    <View ref={part} style={styles.part}>
      <Pressable
        role="button"
        aria-expanded={open}
        aria-label={!open && summary ? `${title}. ${summary}` : title}
        {...spokenHint(hint)}
        onPress={toggle}
        style={({ pressed }) => [styles.head, pressed && styles.pressed]}
      >
        {icon && <Icon name={icon} color={COLORS.accent} />}
        <View style={styles.texts}>
          <Text style={styles.title}>{title}</Text>
          {!open && !!summary && (
            <Text numberOfLines={lineLimit(2)} style={styles.summary}>
              {summary}
            </Text>
          )}
        </View>
        <Icon name={arrows[open ? 0 : 1]} color={COLORS.textSecondary} />
      </Pressable>
      {open && children}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: SPACING.md },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 44 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: 2 },
  title: TEXTS.strong,
  summary: TEXTS.small,
});
