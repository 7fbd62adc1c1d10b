/*
 * Shows an icon beside a text on a raised card, with the text taking the width that the icon
 * leaves.
 */
import { StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '../../config/theme';
import { Card } from '../../kit/Card';
import { Icon, type IconName } from '../../kit/Icon';

interface Props {
  icon: IconName;
  text: string;
  /**
   * Changes the colour of the icon alone; the text keeps its normal colour, so the wording itself
   * has to carry the warning.
   */
  danger?: boolean;
}

/** Something to know before going on. */
export const NoteCard = ({ icon, text, danger = false }: Props) => (
  <Card variant="elevated" style={styles.card}>
    <Icon name={icon} size={22} color={danger ? COLORS.danger : COLORS.accent} />
    <Text style={styles.text}>{text}</Text>
  </Card>
);

const styles = StyleSheet.create({
  card: { flexDirection: 'row', gap: SPACING.md, padding: SPACING.lg, marginBottom: SPACING.xl },
  text: { ...TYPOGRAPHY.body, flex: 1, color: COLORS.text },
});
