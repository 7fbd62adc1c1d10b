/*
 * Renders the ballot of one unit from the `vote` it is given and reports choices and presses to
 * its parent, keeping nothing itself. The stored vote and the current choice are shown separately,
 * so a person who picks another option still reads what counts until the new vote is confirmed.
 */
import { View } from 'react-native';
import type { Poll } from '@/api/assembly';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { FieldError } from '@/kit/fields/FieldFrame';
import { RadioRows } from '@/kit/fields/RadioRows';
import { IconLine } from '@/kit/IconLine';
import { Notice } from '@/kit/Notice';
import type { VotingUnit } from './useVotes';
import { choiceOf, isNew, storedOf, type Vote } from './votes';

interface Props {
  unit: VotingUnit;
  options?: Poll['options'];
  vote: Vote;
  /**
   * Locks the radios as well as the button, so the choice can't change while it is on its way.
   */
  sending: boolean;
  onChoose: (optionId: string) => void;
  onSend: () => void;
}

/** One unit's ballot. */
export function VotingCard({ unit, options = [], vote, sending, onChoose, onSend }: Props) {
  const { t } = useTranslation('assemblies');
  // Undefined before the first vote, and also if the stored option isn't in the list; the line
  // "you voted" is then left out.
  const cast = options.find(({ _id }) => _id === storedOf(vote));
  // A unit in arrears gets a warning, but its ballot isn't locked here. Without a choice the
  // button can still be pressed, which brings up the hint; after a vote it is disabled until a
  // different option is chosen.
  return (
    <Card gap={SPACING.md}>
      <CardHead title={unit.unitName}>
        {unit.isDelegated && <Badge size="small" variant="info" text={t('poll.delegated')} />}
      </CardHead>
      {!unit.isUpToDate && <Notice tone="warning" text={t('poll.delinquentUnit')} />}
      {cast && (
        <IconLine icon="circle-check" tone="success">
          {t('poll.youVoted', { option: cast.label })}
        </IconLine>
      )}
      <RadioRows
        accessibilityLabel={t('poll.optionsA11y', { unit: unit.unitName })}
        options={options.map(({ _id, label }) => ({ value: _id, title: label }))}
        value={choiceOf(vote) ?? null}
        onChange={(optionId) => optionId && onChoose(optionId)}
        disabled={sending}
      />
      <View>
        <Button
          title={t(vote.cast ? 'poll.changeVote' : 'poll.voteForUnit')}
          accessibilityLabel={`${t(vote.cast ? 'poll.changeVote' : 'poll.voteForUnit')}: ${unit.unitName}`}
          fullWidth
          loading={sending}
          premature={!choiceOf(vote)}
          disabled={!!vote.cast && !isNew(vote)}
          onPress={onSend}
        />
        <FieldError error={vote.error} />
      </View>
    </Card>
  );
}
