/*
 * Draws one conversation as a pressable card that is also read out as a single phrase. The chat is
 * first reduced to plain strings, and both the visible texts and the accessibility label are built
 * from them, so what is heard follows what is seen. A conversation of others takes its own branch
 * throughout: every participant is named, a flag replaces the person, and the unit is left out.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Conversation } from '@/api/intercom';
import { fullNameOf } from '@/api/refs';
import { COLORS, FONTS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { CountBadge } from '@/kit/CountBadge';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { letterRoom, lineLimit } from '@/kit/layout/letters';
import { getRoleLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { getOtherParticipant, isOfOthers } from './people';
import { formatChatTime, getLastMessage } from './preview';

interface Props {
  chat: Conversation;
  userId?: string;
  onPress: () => void;
}

/** A conversation in the list. */
export function ChatRow({ chat, userId, onPress }: Props) {
  const { t } = useTranslation('intercom');
  const other = getOtherParticipant(chat, userId);
  const isOthers = isOfOthers(chat, userId);
  // The assertion on participants takes for granted that isOfOthers is true only for a chat that
  // has them. Whoever loosens that check has to guard this line as well.
  const names = isOthers ? chat.participants!.map(fullNameOf) : [fullNameOf(other)];
  const about = isOthers ? t('chat.reported') : getRoleLabel(other?.role);
  // An empty unit removes the whole building part of the row, dot included.
  const unit = isOthers ? '' : formatUnit(chat.relatedUnitId);
  const last = getLastMessage(chat, userId);
  const time = formatChatTime(chat.lastMessageAt);
  // A chat without a count is taken to have nothing unread: no stripe, no bold preview, no text in
  // the badge.
  const { unreadCount: count = 0 } = chat;
  // False when nothing is unread, which the filter of the label drops. The label gets the real
  // number while the badge stops at 9: with 12 unread it shows 9+, but 12 goes into the label.
  const unread = count > 0 && t('list.unreadA11y', { count });
  return (
    <Card
      variant="interactive"
      noPadding
      onPress={onPress}
      accessibilityLabel={[...names, about, unit, last.text, time, unread].filter(Boolean).join(', ')}
    >
      <View style={styles.row}>
        {count > 0 && <View style={styles.stripe} />}
        <IconTile
          givesWay
          round
          size={48}
          icon={isOthers ? 'flag' : 'user'}
          color={isOthers ? COLORS.warning : undefined}
        />
        <View style={styles.texts}>
          <View style={styles.line}>
            <View style={styles.names}>
              {names.map((name, at) => (
                <Text key={at} numberOfLines={lineLimit(1)} style={styles.name}>
                  {at < names.length - 1 ? `${name},` : name}
                </Text>
              ))}
            </View>
            <Text style={styles.time}>{time}</Text>
          </View>
          <View style={[styles.line, styles.details]}>
            <Text style={[styles.detail, styles.about]}>{about}</Text>
            {!!unit && (
              <View style={[styles.line, styles.unit]}>
                <Text style={[styles.detail, styles.dot]}>{!!about && '•'}</Text>
                <Icon name="building" size={13} color={COLORS.textSecondary} style={styles.icon} />
                <Text numberOfLines={lineLimit(1)} style={[styles.detail, styles.shrinks]}>
                  {unit}
                </Text>
              </View>
            )}
          </View>
          <View style={styles.line}>
            {last.hasMedia && <Icon name="paperclip" size={14} color={COLORS.textSecondary} />}
            <Text numberOfLines={1} style={[styles.preview, count > 0 && styles.unread]}>
              {last.text}
            </Text>
            <CountBadge calm text={count > 9 ? '9+' : count > 0 ? String(count) : undefined} />
          </View>
        </View>
      </View>
    </Card>
  );
}

/** The room for the dot between role and unit. */
const DOT = letterRoom(12) + 6;

/**
 * The role reserves DOT on its right and the unit takes it back with a negative margin. The dot's
 * box of DOT - 6 and the gap of 6 from the line style add up to DOT, so a unit that wraps has its
 * icon exactly at the left edge. The columnGap of 0 keeps the inherited gap from shifting this.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md, padding: SPACING.md },
  stripe: { position: 'absolute', left: 0, top: 0, bottom: 0, width: 3, backgroundColor: COLORS.accent },
  texts: { flex: 1, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  // The dot hangs out to the left of the unit: where that begins a line, it is cut off.
  details: { flexWrap: 'wrap', columnGap: 0, overflow: 'hidden' },
  about: { marginRight: DOT },
  unit: { flexShrink: 1, marginLeft: -DOT },
  dot: { width: DOT - 6, textAlign: 'right' },
  icon: { flexShrink: 0 },
  names: { flex: 1 },
  name: TEXTS.strong,
  time: TEXTS.tiny,
  detail: TEXTS.tiny,
  shrinks: { flexShrink: 1 },
  preview: { ...TEXTS.small, flex: 1 },
  unread: { fontFamily: FONTS.semiBold, color: COLORS.text },
});
