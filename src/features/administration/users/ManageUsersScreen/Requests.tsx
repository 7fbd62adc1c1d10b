/*
 * Lists the requests to join a unit and lets each be approved or rejected. A single `useAction`
 * serves all of them, so while one decision runs the buttons of every request are off. The list
 * belongs to the caller: a decided request leaves it only when `requests` changes, which is why
 * `onDecided` is called after a decision.
 */
import { StyleSheet, Text, View } from 'react-native';
import { authAPI, type PendingMembership } from '@/api/auth';
import { fullNameOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { lineLimit } from '@/kit/layout/letters';
import { useJustMoved } from '@/kit/lists/useJustMoved';
import { SectionTitle } from '@/kit/SectionHead';
import { getRoleLabel } from '@/kit/values/status';

interface Props {
  requests: readonly PendingMembership[];
  onDecided: () => Promise<void>;
}

/** Requests to join a unit. One is decided at a time. */
export function Requests({ requests, onDecided }: Props) {
  const { t } = useTranslation('adminUsers');
  const unitOf = ({ unitLabel }: PendingMembership) => unitLabel || t('common.noUnit');
  const decide = useAction(
    ({ _id }: PendingMembership, status: 'APPROVED' | 'REJECTED'): Promise<unknown> => {
      // Tells whether a decision arrived although its answer was lost: the request is then no
      // longer among the pending ones. An empty list counts as decided too, because `every` is
      // true when there is nothing to test.
      const isDecided = async () => {
        const { memberships = [] } = await authAPI.getPendingMemberships();
        return memberships.every((each) => each._id !== _id);
      };
      // Pending requests are read again only after a failure; a normal answer passes straight
      // through.
      return authAPI.approveMembership(_id, status).catch(afterLostAnswer(isDecided));
    },
    {
      // The id alone wouldn't tell the two buttons of a request apart. Approving request 'a1'
      // gives 'a1APPROVED', and the approve button has to build the very same text for `isBusy`.
      busyKey: ({ _id }, status) => _id + status,
      // Approving starts at once, while rejecting asks first and names the person and the unit.
      ask: (request, status) =>
        status === 'APPROVED'
          ? null
          : {
              title: t('users.membershipRejectTitle'),
              message: t('users.membershipRejectMessage', { name: fullNameOf(request.user), unit: unitOf(request) }),
              confirmText: t('users.reject'),
              destructive: true,
            },
      about: ({ user }) => fullNameOf(user),
      success: (_, __, status) => t(status === 'APPROVED' ? 'users.membershipApproved' : 'users.membershipRejected'),
      failure: t('users.membershipError'),
      done: onDecided,
    },
  );
  // When the ids in the list have just shifted, the buttons are off for a moment too, or a tap
  // meant for one request could land on the next.
  const isMoving = useJustMoved(requests.map(({ _id }) => _id));
  const isOff = decide.busy || isMoving;
  // Has to stay below the hooks: React needs the same hooks in each render, also when the list is
  // empty.
  if (!requests.length) return null;

  // The space before the bracket in the title becomes a non-breaking one, so the count doesn't
  // slip alone onto the next line.
  return (
    <Card gap={SPACING.lg}>
      <SectionTitle title={t('users.membershipsTitle', { count: requests.length }).replace(' (', '\u00a0(')} />
      {requests.map((request) => {
        const name = fullNameOf(request.user);
        // The role that was requested wins over the one the person already has. Where the name or
        // the role is empty, `filter(Boolean)` below drops it together with its dot.
        const role = getRoleLabel(request.role ?? request.user?.role);
        return (
          <View key={request._id} style={styles.request}>
            <View>
              <Text style={styles.name} numberOfLines={lineLimit(1)}>
                {[name, role].filter(Boolean).join(' · ')}
              </Text>
              <Text style={styles.unit}>{unitOf(request)}</Text>
            </View>
            <ButtonRow
              buttons={[
                {
                  title: t('users.reject'),
                  size: 'small',
                  accessibilityLabel: t('users.membershipRejectA11y', { name }),
                  variant: 'outline',
                  disabled: isOff,
                  onPress: () => decide.run(request, 'REJECTED'),
                },
                {
                  title: t('users.approve'),
                  size: 'small',
                  accessibilityLabel: t('users.membershipApproveA11y', { name }),
                  loading: decide.isBusy(request._id + 'APPROVED'),
                  disabled: isOff,
                  onPress: () => decide.run(request, 'APPROVED'),
                },
              ]}
            />
          </View>
        );
      })}
    </Card>
  );
}

const styles = StyleSheet.create({
  request: { gap: SPACING.sm },
  name: TEXTS.strong,
  unit: TEXTS.small,
});
