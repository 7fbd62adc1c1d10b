import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { Card } from '@/kit/Card';
import { Icon, type IconName } from '@/kit/Icon';
import { areHuge } from '@/kit/layout/letters';
import { useIsTight } from '@/kit/layout/useIsTight';
import { RemoveButton } from '@/kit/RemoveButton';

interface Props {
  title: string;
  subtitle?: string;
  /** Shown before the texts. */
  picture?: ReactNode;
  /** At the end of the row: what a press opens. */
  icon: IconName;
  iconColor?: string;
  label: string;
  onPress: () => void;
  removeLabel: string;
  onRemove: () => void;
  removing: boolean;
  /** Highlights the record that is being edited. */
  marked?: boolean;
}

/** A point or a route: a press opens it, the bin deletes it. */
export function SetupRow({ title, subtitle, picture, icon, iconColor, marked, ...does }: Props) {
  const hasRoom = !useIsTight(290); // else the picture leaves too little width for whole words
  return (
    <Card variant="elevated" noPadding style={marked && styles.marked}>
      <View style={styles.row}>
        <Pressable
          role="button"
          aria-label={does.label}
          onPress={does.onPress}
          style={({ pressed }) => [styles.content, pressed && styles.pressed]}
        >
          {hasRoom && picture}
          <View style={styles.texts}>
            <Text style={styles.title}>{title}</Text>
            {!!subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
          </View>
          {!areHuge() && <Icon name={icon} color={iconColor ?? COLORS.textSecondary} />}
        </Pressable>
        <RemoveButton accessibilityLabel={does.removeLabel} disabled={does.removing} onPress={does.onRemove} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  marked: { borderColor: COLORS.accent },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: SPACING.sm },
  content: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.md, minHeight: 64 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1 },
  title: TEXTS.strong,
  subtitle: TEXTS.small,
});
