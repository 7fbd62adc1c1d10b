/*
 * Draws one topic of the list as a card that can be pressed. Status, category and unread count
 * stand on top with the time, followed by title, description and readers, and last a line of small
 * tags for an open vote, files and messages. Parts with nothing to tell are left out, which keeps
 * quiet topics short.
 */
import { StyleSheet, Text, View } from 'react-native';
import { topicCategoryOf } from '@/api/enums';
import type { Topic } from '@/api/topics';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatRelative } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { BadgeLine } from '@/kit/BadgeLine';
import { Card } from '@/kit/Card';
import { Icon, type IconName } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { getStatusBadge } from '@/kit/values/status';
import { Readers, useReaders } from './Readers';

/** A topic in the list. */
export function TopicCard({ topic, onPress }: { topic: Topic; onPress: () => void }) {
  const { t } = useTranslation('topics');
  const { title, description, status, lastMessageAt, createdAt, hasOpenVote } = topic;
  // The counts may be missing from a topic; 0 then hides what depends on them.
  const { unreadCount = 0, mediaCount = 0, messageCount = 0 } = topic;
  const category = topicCategoryOf(topic);
  // An empty string stands for no news. It drops out of the spoken label and keeps the title in
  // medium weight: with 3 unread, the label is the title, a comma and the text for 3.
  const news = unreadCount > 0 ? t('unreadItems', { count: unreadCount }) : '';
  // The time is that of the last message, or of the creation while there is none. The tag line is
  // left out as a whole when empty, since an empty View would still take up a gap of the card.
  // Counts are compared with 0 because React Native can't render a bare 0 outside a Text.
  return (
    <Card
      variant="interactive"
      gap={SPACING.sm}
      onPress={onPress}
      accessibilityLabel={[title, news].filter(Boolean).join(', ')}
      accessibilityHint={useReaders(topic)}
    >
      <BadgeLine end={<Text style={styles.time}>{formatRelative(lastMessageAt || createdAt)}</Text>}>
        <Badge {...getStatusBadge('topic', status)} size="small" />
        {category !== 'GENERAL' && <Badge text={t(`category.${category}`)} size="small" />}
        <Badge text={news} variant="danger" size="small" />
      </BadgeLine>
      <Text numberOfLines={lineLimit(1)} style={[styles.title, !!news && styles.hasNews]}>
        {title}
      </Text>
      {!!description && (
        <Text numberOfLines={lineLimit(2)} style={styles.description}>
          {description}
        </Text>
      )}
      <Readers topic={topic} />
      {(hasOpenVote || mediaCount > 0 || messageCount > 0) && (
        <View style={styles.line}>
          {hasOpenVote && <Tag icon="vote" text={t('openVote')} color={COLORS.accent} />}
          {mediaCount > 0 && <Tag icon="paperclip" text={String(mediaCount)} />}
          {messageCount > 0 && (
            <Tag icon="message-circle" text={String(messageCount)} spoken={t('messages', { count: messageCount })} />
          )}
        </View>
      )}
    </Card>
  );
}

interface TagProps {
  icon: IconName;
  text: string;
  /**
   * Read aloud in place of `text`, for a number that says too little without its icon.
   */
  spoken?: string;
  color?: string;
}

/**
 * Icon and text share one colour, so the accent of an open vote applies to both.
 */
const Tag = ({ icon, text, spoken, color = COLORS.textSecondary }: TagProps) => (
  <View style={styles.tag}>
    <Icon name={icon} size={15} color={color} />
    <Text aria-label={spoken} style={[styles.tagText, { color }]}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: SPACING.xs },
  time: TEXTS.tiny,
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.medium, color: COLORS.text },
  hasNews: { fontFamily: FONTS.bold },
  description: TEXTS.small,
  tag: { flexDirection: 'row', alignItems: 'center', gap: SPACING.xs, marginRight: SPACING.sm },
  tagText: { ...TYPOGRAPHY.caption, letterSpacing: 0 },
});
