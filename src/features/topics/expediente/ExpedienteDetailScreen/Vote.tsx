/*
 * Shows the tally of the board's ballots, the names behind them for the administration and the
 * board, and the voting buttons for members who may vote. Everything is derived from the ballots
 * in the record: there is no local copy of the person's vote. A cast vote therefore appears once
 * `settle` has put a new record in place.
 */
import { StyleSheet, Text, View } from 'react-native';
import { expedienteAPI, type BallotChoice, type Expediente } from '@/api/expediente';
import { fullNameOf, idOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { Notice } from '@/kit/Notice';
import type { PartProps } from './useMeasure';

/**
 * `value` is sent as the ballot and also compared with the person's own vote to mark the chosen
 * button.
 */
const CHOICES = [
  { value: 'ACCEPT', icon: 'thumbs-up', color: COLORS.success, label: 'detail.voteAccept' },
  { value: 'REJECT', icon: 'thumbs-down', color: COLORS.danger, label: 'detail.voteReject' },
] as const;

/**
 * A measure on which nobody has voted may lack the vote or its ballots; both cases become an empty
 * list, so the tally reads 0 to 0.
 */
const ballotsOf = ({ descargoVote }: Expediente) => descargoVote?.ballots ?? [];

/** The board's vote on the defence. It only advises the administration, which decides. */
export function Vote({ expediente, me, settle }: PartProps) {
  const { t } = useTranslation('expediente');
  const { _id, status } = expediente;
  const ballots = ballotsOf(expediente);
  const count = (choice: BallotChoice) => ballots.filter((ballot) => ballot.choice === choice).length;
  // Takes the measure as an argument because it is asked about two records: the one on display and
  // the one `settle` brings. Ballots without a voter are skipped before `idOf` is called, and no
  // matching ballot gives `undefined`.
  const voteIn = (measure: Expediente) =>
    ballotsOf(measure).find(({ voterId }) => !!voterId && idOf(voterId) === me.userId)?.choice;
  const mine = voteIn(expediente);
  const myVote = (choice: BallotChoice) => t(choice === 'ACCEPT' ? 'detail.myVoteAccept' : 'detail.myVoteReject');

  // The vote counts as delivered if the person's ballot in the newer record holds this very
  // choice; a ballot with the other choice doesn't pass.
  const castVote = (choice: BallotChoice) =>
    settle(expedienteAPI.castVote(_id, choice), (now) => voteIn(now) === choice);
  const vote = useAction(castVote, {
    busyKey: (choice) => choice,
    about: () => expediente.title,
    // The toast uses the choice that was sent and ignores the answer, so it doesn't depend on a
    // re-render with the new record.
    success: (_, choice) => myVote(choice),
    failure: t('detail.voteError'),
  });
  // Board members who belong to the unit see a notice in place of the buttons. The tally isn't
  // tied to a role, unlike the list of voters.
  return (
    <Card gap={SPACING.md}>
      <Heading icon="gavel">{t('detail.voteTitle')}</Heading>
      <Text style={styles.tally}>{t('detail.voteTally', { accept: count('ACCEPT'), reject: count('REJECT') })}</Text>
      {(me.isAdministration || me.isBoardMember) && ballots.length > 0 && (
        <View style={styles.voters}>
          <Text style={styles.label}>{t('detail.votersTitle')}</Text>
          {ballots.map(({ voterId, choice }, at) => {
            const accepts = choice === 'ACCEPT';
            // The position serves as key because `voterId` can be missing and so can't identify a
            // line.
            return (
              <IconLine key={at} icon={accepts ? 'thumbs-up' : 'thumbs-down'} tone={accepts ? 'success' : 'danger'}>
                {`${fullNameOf(voterId) || t('detail.voterUnknown')} · ${t(accepts ? 'detail.votedAccept' : 'detail.votedReject')}`}
              </IconLine>
            );
          })}
        </View>
      )}
      {status === 'EN_VOTACION' && me.isBoardMember && me.isOfUnit && (
        <Notice tone="warning" text={t('detail.ownUnitNoVote')} />
      )}
      {status === 'EN_VOTACION' && me.isBoardMember && !me.isOfUnit && (
        <>
          <Text style={styles.hint}>{t('detail.voteHint')}</Text>
          <View role="radiogroup" aria-label={t('detail.voteTitle')}>
            <ButtonRow
              buttons={CHOICES.map(({ value, icon, color, label }) => {
                // The person's own choice is filled with its colour and gets inverse text; the
                // other stays an outline. Before a vote `mine` is undefined and neither is
                // checked.
                const checked = value === mine;
                return {
                  title: t(label),
                  icon,
                  checked,
                  variant: 'outline',
                  color: checked ? COLORS.textInverse : color,
                  style: [{ borderColor: color }, checked && { backgroundColor: color }],
                  disabled: vote.busy,
                  loading: vote.isBusy(value),
                  // Buttons are disabled just while a vote is under way, so after voting for
                  // ACCEPT a member can still press REJECT.
                  onPress: () => void vote.run(value),
                };
              })}
            />
          </View>
          {mine && <Text style={styles.hint}>{myVote(mine)}</Text>}
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  tally: TEXTS.strong,
  voters: { gap: SPACING.sm },
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  hint: TEXTS.small,
});
