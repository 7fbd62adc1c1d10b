/*
 * Shows a dialog with the start of a message, the people who read it with the time, and their
 * reactions. The message itself controls it: null means closed, and `onClose` asks the parent to
 * set it back to null. Readers and reactions share one row layout.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { fullNameOf } from '@/api/refs';
import type { TopicMessage } from '@/api/topics';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { CardDialog } from '@/kit/layout/Sheet';

/** Who has read one's own message, and their reactions. It isn't updated while it is open. */
export function ReadersDialog({ message, onClose }: { message: TopicMessage | null; onClose: () => void }) {
  const { t } = useTranslation('topics');
  // While closed there is no message. The empty object and the defaults let the rest render
  // without further checks, and cover messages that lack these lists.
  const { content, readBy = [], reactions = [] } = message ?? {};
  // A person without a name still gets a row, under a general wording, so the rows match the
  // number of readers.
  const nameOf = (person: Parameters<typeof fullNameOf>[0]) => fullNameOf(person) || t('detail.readBy.someone');
  // The place serves as key because these rows hold no state and the lists don't change while
  // open. A reaction other than 'UP' is drawn as thumbs down.
  return (
    <CardDialog
      visible={!!message}
      onClose={onClose}
      title={t('detail.readBy.title')}
      contentContainerStyle={styles.content}
      footer={<Button title={t('detail.readBy.close')} variant="outline" fullWidth onPress={onClose} />}
    >
      {!!content && (
        <Text numberOfLines={2} style={styles.quote}>
          “{content}”
        </Text>
      )}
      {!readBy.length && <Text style={styles.detail}>{t('detail.readBy.empty')}</Text>}
      {readBy.map(({ userId, at }, place) => (
        <Row key={place} name={nameOf(userId)}>
          <Text style={styles.detail}>{formatMoment(at)}</Text>
        </Row>
      ))}
      {reactions.length > 0 && <Heading>{t('detail.readBy.reactions')}</Heading>}
      {reactions.map(({ userId, value }, place) => (
        <Row key={place} name={nameOf(userId)}>
          <Icon
            name={value === 'UP' ? 'thumbs-up' : 'thumbs-down'}
            size={18}
            color={value === 'UP' ? COLORS.success : COLORS.danger}
          />
        </Row>
      ))}
    </CardDialog>
  );
}

/**
 * The name takes the free width, which pushes the time or icon to the right edge and wraps long
 * names.
 */
const Row = ({ name, children }: { name: string; children: ReactNode }) => (
  <View style={styles.row}>
    <Text style={styles.name}>{name}</Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  content: { gap: SPACING.md },
  quote: { ...TEXTS.small, fontStyle: 'italic' },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  name: { ...TEXTS.plain, flex: 1 },
  detail: TEXTS.small,
});
