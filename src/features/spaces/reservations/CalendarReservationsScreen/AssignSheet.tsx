/*
 * A sheet that works in one or two steps. A booking of the administration with no unit chosen
 * starts at the unit picker, and any other starts at the members of its unit. The unit id drives
 * the member list, the picked id is looked up in that list, and only a match puts the confirm
 * button in the footer. A successful assignment closes the sheet and then tells the caller to
 * refresh. While the request runs, the member rows and the ways out are disabled.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text } from 'react-native';
import type { Unit } from '@/api/records';
import { fullNameOf, idOf } from '@/api/refs';
import { reservationsAPI, type Reservation } from '@/api/reservations';
import { COLORS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { RadioRows } from '@/kit/fields/RadioRows';
import { UnitPicker } from '@/kit/fields/UnitPicker';
import { useUnitMembers } from '@/kit/fields/useUnitMembers';
import { useAction } from '@/kit/forms/useAction';
import { Sheet } from '@/kit/layout/Sheet';
import { ErrorBanner } from '@/kit/loading/states';
import { getRoleLabel } from '@/kit/values/status';
import { afterLostChange } from '../changes';
import { spaceOf } from '../rules';

interface Props {
  reservation: Reservation;
  units: readonly Unit[];
  loadingUnits: boolean;
  onAssigned: () => unknown;
  onClose: () => void;
}

/** Assigns a booking that has no holder yet to a member of its unit, and one of the administration's to any unit's. */
export function AssignSheet({ reservation, units, loadingUnits, onAssigned, onClose }: Props) {
  const { t } = useTranslation('adminUsers');
  const { _id, forAdministration } = reservation;
  // React reads this initial value only at mount, so another booking needs a freshly mounted
  // sheet. For an administration booking an empty id is what brings up the unit picker.
  const [unitId, setUnitId] = useState(idOf(reservation.unitId));
  const [memberId, setMemberId] = useState<string | null>(null);

  const members = useUnitMembers(unitId);
  // Looked up at each render instead of being stored, so an id that is not in the current unit's
  // list gives undefined and leaves no confirm button.
  const chosen = members.data.find((member) => member._id === memberId);

  // The unit goes along only for an administration booking; otherwise it is undefined. The check
  // given to afterLostChange describes a booking on which this very assignment took effect: no
  // longer the administration's, and held by the chosen user.
  const assign = useAction(
    (userId: string) =>
      reservationsAPI
        .assign(_id, userId, (forAdministration && unitId) || undefined)
        .catch(
          afterLostChange(_id, (now) => !now.reservation.forAdministration && idOf(now.reservation.userId) === userId),
        ),
    {
      about: () => spaceOf(reservation)?.name,
      success: t('calendar.assigned'),
      failure: t('calendar.assignError'),
      // The sheet goes away first, and the refresh is not awaited, so a slow reload does not hold
      // it open.
      done: () => {
        onClose();
        void onAssigned();
      },
    },
  );
  // Unit and member change together, or a member of the former unit could stay picked. A null unit
  // becomes '', which leads an administration booking back to the picker.
  const goTo = (unit: string | null) => {
    setUnitId(unit ?? '');
    setMemberId(null);
  };

  // The order of the checks matters. An error or a spinner takes the place of the list only until
  // a first load has succeeded, so a later reload leaves the members in view. The "no members"
  // text comes last, because an empty list means nothing before that load.
  const renderMembers = () => {
    if (members.error && !members.loaded) {
      return (
        <ErrorBanner
          message={t('calendar.membersError')}
          error={members.error}
          retrying={members.loading}
          onRetry={members.reload}
        />
      );
    }
    if (members.loading && !members.loaded) return <ActivityIndicator color={COLORS.accent} />;
    if (!members.data.length) return <Text style={styles.text}>{t('calendar.assignNoMembers')}</Text>;
    return (
      <RadioRows
        label={t('calendar.assignPickMember')}
        options={members.data.map((member) => ({
          value: member._id,
          title: fullNameOf(member),
          hint: [getRoleLabel(member.role), member.isTenant && t('calendar.tenant')].filter(Boolean).join(' · '),
        }))}
        value={memberId}
        disabled={assign.busy}
        onChange={setMemberId}
      />
    );
  };

  return (
    <Sheet
      visible
      title={t(forAdministration ? 'calendar.reassignModalTitle' : 'calendar.assignModalTitle')}
      busy={assign.busy}
      onClose={onClose}
      footer={
        <ButtonRow
          buttons={[
            { title: t('common.close'), variant: 'outline', disabled: assign.busy, onPress: onClose },
            ...(chosen
              ? [
                  {
                    title: t('calendar.assignConfirm', { name: fullNameOf(chosen) }),
                    loading: assign.busy,
                    onPress: () => void assign.run(chosen._id),
                  },
                ]
              : []),
          ]}
        />
      }
    >
      {forAdministration && !unitId ? (
        <UnitPicker
          label={t('calendar.reassignPickUnit')}
          title={t('calendar.reassignPickUnit')}
          units={units}
          loading={loadingUnits}
          value={null}
          onChange={goTo}
        />
      ) : (
        <>
          {forAdministration && (
            <Button
              title={t('calendar.reassignChangeUnit')}
              icon="chevron-left"
              variant="text"
              size="small"
              disabled={assign.busy}
              onPress={() => goTo(null)}
              style={styles.back}
            />
          )}
          {renderMembers()}
        </>
      )}
    </Sheet>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.quiet,
  back: { alignSelf: 'flex-start', paddingHorizontal: 0 },
});
