/*
 * Draws the row of small buttons below a message. Everybody gets the two reactions with their
 * counts; the author also gets the number of readers and the delete button. Nothing is stored
 * here: counts and the person's own reaction are worked out from the message at each render, and
 * presses go to the callbacks of the parent.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { idOf } from '@/api/refs';
import type { Reaction, TopicMessage } from '@/api/topics';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon, type IconName } from '@/kit/Icon';
import { TouchMargin } from '@/kit/layout/TouchMargin';
import { spokenPressed } from '@/kit/spokenHint';

interface Props {
  message: TopicMessage;
  userId?: string;
  /**
   * Decides on the author's buttons and also on the colours.
   */
  mine: boolean;
  onReact: (value: Reaction['value']) => void;
  onShowReaders: () => void;
  onRemove: () => void;
}

/** Below a message: its reactions and, for its author, how many have read it and a button to delete it. */
export function MessageFooter({ message, userId, mine, onReact, onShowReaders, onRemove }: Props) {
  const { t } = useTranslation('topics');
  const { reactions = [], readBy = [] } = message;
  // The person's own reaction, or undefined without one, in which case neither thumb is marked.
  const own = reactions.find((each) => idOf(each.userId) === userId)?.value;
  const countOf = (value: Reaction['value']) => reactions.filter((each) => each.value === value).length;
  // Builds the button of one reaction. The spoken label includes the count, as the number on the
  // button alone wouldn't say what it counts.
  const reaction = (value: Reaction['value'], icon: IconName, label: 'detail.reactUp' | 'detail.reactDown') => (
    <FooterButton
      icon={icon}
      count={countOf(value)}
      label={t(label, { count: countOf(value) })}
      pressed={own === value}
      mine={mine}
      onPress={() => onReact(value)}
    />
  );
  // The reader count shows even at 0, which tells the author that nobody has read the message yet.
  return (
    <View style={styles.row}>
      {reaction('UP', 'thumbs-up', 'detail.reactUp')}
      {reaction('DOWN', 'thumbs-down', 'detail.reactDown')}
      {mine && (
        <>
          <FooterButton
            icon="eye"
            count={readBy.length}
            showsZero
            label={t('detail.readInfoA11y', { count: readBy.length })}
            mine
            onPress={onShowReaders}
          />
          <FooterButton icon="trash" label={t('detail.deleteMsgA11y')} mine onPress={onRemove} />
        </>
      )}
    </View>
  );
}

interface ButtonProps {
  icon: IconName;
  count?: number;
  /**
   * A count of 0 is otherwise hidden, which also keeps the delete button, having no count, free of
   * a number.
   */
  showsZero?: boolean;
  label: string;
  /** Of a reaction: whether it is the person's own. */
  pressed?: boolean;
  mine: boolean;
  onPress: () => void;
}

/** The buttons are low to keep short messages short. This margin around them reacts to a finger too. */
const TOUCH = 8;

function FooterButton({ icon, count = 0, showsZero = false, label, pressed, mine, onPress }: ButtonProps) {
  // On one's own message the ink stays `onAccent` even when pressed; there the tinted background
  // alone marks the reaction.
  const ink = mine ? COLORS.onAccent : pressed ? COLORS.accent : COLORS.textSecondary;
  // Two kinds of pressed meet here: `pressed` is the lasting state of a reaction, `state.pressed`
  // a finger on the button at this moment.
  return (
    <Pressable
      role="button"
      aria-label={label}
      {...spokenPressed(pressed)}
      hitSlop={TOUCH}
      onPress={onPress}
      style={(state) => [
        styles.button,
        pressed && { backgroundColor: withAlpha(ink, 0.18) },
        state.pressed && styles.faint,
      ]}
    >
      <TouchMargin size={TOUCH} />
      <Icon name={icon} size={16} color={ink} />
      {(count > 0 || showsZero) && <Text style={[styles.count, { color: ink }]}>{count}</Text>}
    </Pressable>
  );
}

/**
 * The gap is 16, twice TOUCH, so the margins of 8 of two neighbours meet without overlapping. With
 * them, the height of 28 reacts over 44. The negative left margin cancels the first button's
 * padding and lines its icon up with the text above.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: 2 * TOUCH, marginTop: SPACING.xs, marginLeft: -SPACING.sm },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    minWidth: 32,
    minHeight: 28,
    paddingHorizontal: SPACING.sm,
    borderRadius: RADIUS.full,
  },
  faint: { opacity: 0.5 },
  count: { fontFamily: FONTS.semiBold, fontSize: 13 },
});
