/*
 * Draws one vote as a card whose look and actions depend on whether it is open. The choice isn't
 * kept here: `chosen` comes in through the props and a press on an option goes out through
 * `onChoose`, while `myVote` on the vote itself is what has been cast. Choosing and casting are
 * therefore two steps, and the button for casting compares the two values. Results are drawn from
 * the counts of the options and the vote's total, in open and closed votes alike.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { idOf } from '@/api/refs';
import type { TopicVote } from '@/api/topics';
import { withAlpha } from '@/config/color';
import { COLORS, FONTS, RADIUS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { radiosOf } from '@/kit/fields/radios';
import { Tick } from '@/kit/fields/Tick';
import { Heading } from '@/kit/Heading';
import { useAuth } from '@/session/session';
import { shareOf } from './openTopic';
import type { useVotes } from './useVotes';

/**
 * `useVotes` returns a function, and the result of that function is the set of props for one card.
 * New state or handlers for a card are added there and arrive here by type.
 */
interface Props extends ReturnType<ReturnType<typeof useVotes>> {
  vote: TopicVote;
  /** Marks the vote that a link or notice led to. */
  isFocused: boolean;
}

/** A vote in the thread: its question, the answers with their results, and the actions on it. */
export function VoteCard({ vote, isFocused, chosen, onChoose, ...actions }: Props) {
  const { t } = useTranslation('topics');
  const { user } = useAuth();
  const { isCasting, onCast, isClosing, onClose, onShare } = actions;
  // A vote without a total or a list of voters is drawn as having none, so the code below needs no
  // checks for them.
  const { question, options, total = 0, myVote, createdBy, voters = [] } = vote;
  // A status other than 'OPEN' counts as closed: the options are disabled and the buttons for
  // voting and closing go away.
  const isOpen = vote.status === 'OPEN';
  // Builds the props of each option from its id. The selected one is `chosen`, not `myVote`, so a
  // new choice shows before it is cast.
  const radio = radiosOf(
    options.map(({ _id }) => _id),
    { value: chosen, onChange: onChoose, disabled: !isOpen },
  );
  // The card changes in step with `isOpen`: ticks, the cast button and the close button belong to
  // an open vote, the list of voters to a closed one. Casting needs a choice that differs from the
  // vote already cast: with `myVote` 'a', choosing 'a' leaves the button disabled and choosing 'b'
  // enables it. Closing is offered when the id of the vote's creator equals that of the user.
  return (
    <Card variant="outlined" gap={SPACING.md} style={[styles.card, isFocused && styles.focused]}>
      <Heading icon="vote">{question}</Heading>
      <View style={styles.status}>
        <Badge text={t(isOpen ? 'vote.open' : 'vote.closed')} variant={isOpen ? 'success' : 'neutral'} size="small" />
        <Text style={styles.detail}>{t('vote.totalVotes', { count: total })}</Text>
      </View>
      <View role="radiogroup" aria-label={question} style={styles.options}>
        {options.map((option) => {
          const { _id, label, count } = option;
          // Used both as text and as the width of the bar. With a count of 3 and a total of 8 it
          // is 37.5, rounded to 38, so the figures read "3 · 38%"; with a total of 0 it is 0 and
          // the bar has no width.
          const share = shareOf(option, total);
          const isChosen = _id === chosen;
          const figures = `${count} · ${share}%`;
          // The label repeats the figures, since it replaces the inner texts for screen readers.
          // The bar stands first so that the tick and the texts are painted over it.
          return (
            <Pressable
              key={_id}
              {...radio(_id)}
              aria-label={`${label}, ${figures}`}
              style={[styles.option, isOpen && isChosen && styles.chosen]}
            >
              <View style={[styles.bar, { width: `${share}%` }]} />
              {isOpen && <Tick round checked={isChosen} />}
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.figures}>{figures}</Text>
            </Pressable>
          );
        })}
      </View>
      {!!myVote && (
        <Text style={styles.detail}>
          {t('vote.voted', { option: options.find(({ _id }) => _id === myVote)?.label ?? '' })}
        </Text>
      )}
      {!isOpen && voters.length > 0 && (
        <View style={styles.voters}>
          <Text style={styles.votersTitle}>{t('vote.whoVoted')}</Text>
          {voters.map(({ unit, optionLabel }, at) => (
            <Text key={at} style={styles.detail}>
              <Text style={styles.unit}>{unit}</Text>
              {` — ${optionLabel}`}
            </Text>
          ))}
        </View>
      )}
      <View style={styles.actions}>
        {isOpen && (
          <Button
            title={t(myVote ? 'vote.changeVote' : 'vote.vote')}
            size="small"
            disabled={!chosen || chosen === myVote}
            loading={isCasting}
            onPress={onCast}
          />
        )}
        <Button title={t('vote.share')} icon="share-2" variant="text" size="small" onPress={onShare} />
        {isOpen && idOf(createdBy) === user?._id && (
          <Button title={t('vote.close')} variant="outline" size="small" loading={isClosing} onPress={onClose} />
        )}
      </View>
    </Card>
  );
}

/**
 * `bar` lies behind the row's content without taking up space in it, and its percentage width is
 * measured against the option. The option's `overflow: 'hidden'` cuts the bar to the rounded
 * corners.
 */
const styles = StyleSheet.create({
  card: { marginVertical: SPACING.sm },
  focused: { borderWidth: 2, borderColor: COLORS.accent },
  status: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  detail: TEXTS.small,
  options: { gap: SPACING.sm },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 48,
    paddingVertical: SPACING.sm,
    paddingHorizontal: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    overflow: 'hidden',
  },
  chosen: { borderColor: COLORS.accent },
  bar: { position: 'absolute', left: 0, top: 0, bottom: 0, backgroundColor: withAlpha(COLORS.accent, 0.16) },
  label: { ...TEXTS.plain, flex: 1 },
  figures: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.textSecondary },
  voters: { gap: SPACING.xs, padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight },
  votersTitle: { ...TYPOGRAPHY.label, color: COLORS.text },
  unit: { fontFamily: FONTS.semiBold, color: COLORS.text },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
});
