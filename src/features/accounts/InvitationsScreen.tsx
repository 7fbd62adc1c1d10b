/*
 * Lists the open invitations, each with a button to accept and one to reject. One action serves
 * all cards, so while an answer is being sent the buttons of every card are locked. An answered
 * invitation is taken out of the loaded list here, without loading it again. Because an answer can
 * get lost on the way, the list is also read to find out whether it arrived.
 */
import { StyleSheet, Text, View } from 'react-native';
import { authAPI, type Invitation } from '@/api/auth';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useJustMoved } from '@/kit/lists/useJustMoved';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';

/**
 * These words also build the text keys, such as `inv.accept`, and the busy keys, so renaming one
 * means changing the translations.
 */
type Answer = 'accept' | 'reject';

/**
 * Prefers the formatted unit, then the server's label, and ends with '' so that callers can test
 * for it.
 */
const unitOf = ({ unit, unitLabel }: Invitation) => formatUnit(unit) || unitLabel || '';
/**
 * Empty parts are dropped before joining, so no separator is left over: "Park" and "12" give "Park
 * · 12", "Park" alone stays "Park". With neither it is '', for which the question shows a dash.
 */
const placeOf = (invitation: Invitation) => [invitation.property?.name, unitOf(invitation)].filter(Boolean).join(' · ');

/** Other people's units that the person may join. */
export default function InvitationsScreen() {
  const { t } = useTranslation('profile');
  const { refreshUser } = useAuth();
  // Used for loading and again in `isAnswered`; a missing list counts as an empty one.
  const read = async () => (await authAPI.getInvitations()).invitations ?? [];
  const invitations = useAsyncData(read, [], { initial: [] });

  // When an answered card disappears, the next one slides into its place. The buttons are off
  // while this is true, so that a second tap doesn't answer the wrong invitation.
  const isMoving = useJustMoved(invitations.data.map(({ membershipId }) => membershipId));
  const answer = useAction(
    ({ membershipId }: Invitation, how: Answer): Promise<unknown> => {
      // Reads the list afresh, since the loaded one still holds the invitation: if it is gone from
      // the server's list, the answer has arrived.
      const isAnswered = async () => !(await read()).some((each) => each.membershipId === membershipId);
      const send = how === 'accept' ? authAPI.acceptInvitation : authAPI.rejectInvitation;
      return send(membershipId).catch(afterLostAnswer(isAnswered));
    },
    {
      // The invitation and the answer together, so that only the pressed button shows progress:
      // "m1" and "accept" give "m1accept". `renderItem` builds the same key for `isBusy`, and the
      // two must stay alike.
      busyKey: ({ membershipId }, how) => membershipId + how,
      // Only a rejection is confirmed first; `null` means that accepting goes ahead without a
      // question.
      ask: (invitation, how) =>
        how === 'accept'
          ? null
          : {
              title: t('inv.rejectConfirmTitle'),
              message: t('inv.rejectConfirmBody', { place: placeOf(invitation) || '—' }),
              confirmText: t('inv.reject'),
              destructive: true,
            },
      about: placeOf,
      success: (_, __, how) => (how === 'accept' ? t('inv.acceptedTitle') : t('inv.rejectedTitle')),
      show: 'dialog',
      failureTitle: t('inv.errorTitle'),
      failure: t('common:tryAgain'),
      // The session is refreshed before the card goes, so the person's data is renewed by the time
      // the invitation vanishes. The filter works on the list held at that moment, not on the one
      // from when the button was pressed.
      done: async (_, { membershipId }) => {
        await refreshUser();
        invitations.setData((held) => held.filter((each) => each.membershipId !== membershipId));
      },
    },
  );

  return (
    <AsyncList
      load={invitations}
      width="form"
      skeleton="cards"
      keyOf={({ membershipId }) => membershipId}
      header={<Text style={styles.hint}>{t('inv.hint')}</Text>}
      empty={{ icon: 'mail', title: t('inv.emptyTitle'), message: t('inv.emptyMessage') }}
      renderItem={(invitation) => (
        <InvitationCard
          invitation={invitation}
          busy={answer.busy || isMoving}
          isRunning={(how) => answer.isBusy(invitation.membershipId + how)}
          onAnswer={(how) => void answer.run(invitation, how)}
        />
      )}
    />
  );
}

interface CardProps {
  invitation: Invitation;
  /**
   * Locks both buttons, whichever card the running answer belongs to; `isRunning` concerns just
   * one button of this card.
   */
  busy: boolean;
  isRunning: (how: Answer) => boolean;
  onAnswer: (how: Answer) => void;
}

function InvitationCard({ invitation, busy, isRunning, onAnswer }: CardProps) {
  const { t } = useTranslation('profile');
  const { property, isTenant, invitedBy } = invitation;
  const unit = unitOf(invitation);
  const role = isTenant ? t('inv.asTenant') : t('inv.asResident');
  // The spoken label adds the place, because the cards carry the same two titles and a screen
  // reader couldn't tell them apart.
  const button = (how: Answer) => ({
    title: t(`inv.${how}`),
    accessibilityLabel: `${t(`inv.${how}`)}: ${placeOf(invitation)}`,
    loading: isRunning(how),
    disabled: busy,
    onPress: () => onAnswer(how),
  });
  return (
    <Card gap={SPACING.xs}>
      <View style={styles.row}>
        <Icon name="house" size={20} color={COLORS.accent} />
        <Text style={styles.title}>{property?.name || '—'}</Text>
      </View>
      {!!unit && <Text style={styles.unit}>{unit}</Text>}
      <Text style={styles.role}>{invitedBy ? `${role} · ${t('inv.by', { name: invitedBy })}` : role}</Text>
      <View style={styles.buttons}>
        <ButtonRow buttons={[button('accept'), { ...button('reject'), variant: 'outline' }]} />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.quiet,
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  title: { ...TYPOGRAPHY.h4, flex: 1, color: COLORS.text },
  unit: TEXTS.plain,
  role: TEXTS.small,
  buttons: { marginTop: SPACING.md },
});
