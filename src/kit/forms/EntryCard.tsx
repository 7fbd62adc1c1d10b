import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { Button, type ButtonProps } from '../Button';
import { Card } from '../Card';
import { Fields } from '../fields/Fields';
import { Heading } from '../Heading';
import { RemoveButton } from '../RemoveButton';
import type { FormEntry } from './useForm';

interface Props {
  entry: Pick<FormEntry<unknown>, 'busy' | 'remove'>;
  title: string;
  /** The remove button's label for screen readers. Without it, there is no such button. */
  removeLabel?: string;
  /** The remove button's text, instead of a bin. */
  removeText?: string;
  removeIcon?: ButtonProps['icon'];
  children: ReactNode;
}

/** One entry of a list in a form: `form.entries('visitors').map((visitor) => <EntryCard key={visitor.key} …`. */
export const EntryCard = ({ entry, title, removeLabel, removeText, removeIcon, children }: Props) => (
  <Card style={styles.card}>
    <View style={styles.head}>
      <Heading style={styles.title}>{title}</Heading>
      {!!removeLabel &&
        (removeText ? (
          <Button
            title={removeText}
            icon={removeIcon}
            accessibilityLabel={removeLabel}
            variant="text"
            size="small"
            disabled={entry.busy}
            onPress={entry.remove}
            style={styles.text}
          />
        ) : (
          <RemoveButton
            quiet
            accessibilityLabel={removeLabel}
            disabled={entry.busy}
            onPress={entry.remove}
            style={styles.icon}
          />
        ))}
    </View>
    <Fields>{children}</Fields>
  </Card>
);

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, gap: SPACING.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44, marginTop: -SPACING.sm },
  title: { flex: 1 },
  // Aligns the button's text or icon with the fields, not its larger touch area.
  text: { marginRight: -SPACING.lg },
  icon: { marginRight: -SPACING.md },
});
