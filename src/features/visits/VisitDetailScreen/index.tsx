/*
 * Shows one visit with the actions that the person's roles and the visit's status allow. HandedOn
 * supplies the visit, from the route or by rereading it, and Detail hands it to useVisit, which
 * holds the current copy. Permissions, footer and notices are derived from that copy on each
 * render. What the guard ticks and types lives in useCheckIn, whose answers come back through
 * setVisit and so redraw the page. Guards get the check-in controls, everybody else the pass.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import { fullNameOf, recordOf } from '@/api/refs';
import { visitsAPI, type Visit } from '@/api/visits';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { DeleteButton } from '@/kit/DeleteButton';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { openAtEndOf } from '@/kit/layout/scrolling';
import { HandedOn } from '@/kit/loading/HandedOn';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusBadge, getVisitTypeLabel } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';
import { NoteField } from '../NoteField';
import { PlateField } from '../PlateField';
import { mayDelete, namesOf } from '../visit';
import { PassCard } from './PassCard';
import { useCheckIn } from './useCheckIn';
import { useVisit } from './useVisit';
import { VisitFacts } from './VisitFacts';
import { VisitorCard } from './VisitorCard';

/** One visit: residents share its pass, the guard lets its people in. */
export default function VisitDetailScreen({ navigation, route }: ScreenProps<'VisitDetail'>) {
  const isGuard = useAuth().hasRole(['SECURITY']);
  return (
    <HandedOn
      record={route.params.visit}
      reread={async ({ _id, qrToken }) => {
        // Guards reread by the token of the pass, and a record without one gives undefined with no
        // request sent. Others have their own visits fetched and searched by _id; a visit that is
        // not among them gives undefined too.
        if (isGuard) return qrToken ? (await visitsAPI.validateQR(qrToken)).visit : undefined;
        return (await visitsAPI.getMyVisits()).visits?.find((each) => each._id === _id);
      }}
    >
      {(visit) => (
        <Detail opened={visit!} toShare={!!route.params.showShareOptions} onDone={() => navigation.goBack()} />
      )}
    </HandedOn>
  );
}

interface Props {
  opened: Visit;
  /** The visit has just been announced, and its pass is to be shared. */
  toShare: boolean;
  /**
   * Leaves the page, after a deletion or after the check-in of a single visitor.
   */
  onDone: () => void;
}

function Detail({ opened, toShare, onDone }: Props) {
  const { t } = useTranslation('security');
  const { user, hasRole } = useAuth();
  const { visit, setVisit, reread } = useVisit(opened);
  // Read from the current copy, not from opened, or a check-in or a reread would leave the
  // conditions below on the old status.
  const { status, visitors } = visit;

  const isGuard = hasRole(['SECURITY']);
  // Decides between two ways of checking in: a group is ticked person by person, a single visitor
  // goes in with the visit as a whole, without positions. An empty list of visitors counts as no
  // group.
  const isGroup = visitors.length > 1;
  const canCheckIn = isGuard && status === 'PENDING';
  // Cannot hold together with canCheckIn, as each asks for another status. Once the guard has
  // validated the visit and the answer says PENDING, the footer moves on to the check-in by
  // itself.
  const canValidate = isGuard && status === 'AWAITING_VALIDATION';
  const canDelete = hasRole(['OWNER', 'RESIDENT', 'BOARD']) && mayDelete(visit, user?._id);
  // Whoever has just announced a visit may share it whatever their role. Someone with only the
  // role BOARD gets the button when arriving with toShare, but not when opening the same visit
  // later. Once the status is no longer PENDING, nobody gets it.
  const mayShare = status === 'PENDING' && (toShare || hasRole(['OWNER', 'RESIDENT']));
  const unit = visit.forAdministration ? t('visitDetail.forAdministration') : formatUnit(visit.unitId);

  // After announcing a visit, people share its pass: the page scrolls to it.
  const pass = useRef<ViewInstance>(null);
  // Makes the scrolling happen once. onLayout fires again whenever the pass changes its size or
  // place, and without this flag the page would jump back to it under the reader's finger. As a
  // ref, it can be cleared without another render.
  const isNew = useRef(toShare);
  const goToNewPass = () => {
    if (isNew.current && pass.current) openAtEndOf(pass.current);
    isNew.current = false;
  };

  // Only the single check-in ends with onDone. After a group's, the page stays open for those
  // still to come: setVisit puts in the returned visit, and the cards of the visitors who have
  // arrived lose their ticks.
  const checkIn = useCheckIn(visit, { onChange: setVisit, reread, onDone });
  // The visit on the page is not changed after a deletion; onDone leaves the page instead.
  const remove = useAction(() => visitsAPI.remove(visit._id), {
    ask: () => ({
      title: t('visitDetail.deleteTitle'),
      message: t('visitDetail.deleteConfirm'),
      confirmText: t('visitDetail.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: () => namesOf(visit.visitors),
    show: 'dialog',
    failureTitle: t('visitDetail.deleteError'),
    failure: t('visitDetail.deleteError'),
    success: t('visitDetail.deleted'),
    whenInFront: onDone,
  });

  // Undefined for anyone but a guard, and for a guard once the visit is neither PENDING nor
  // AWAITING_VALIDATION. The loading state is common to all three buttons, because checkIn.busy
  // covers each of the actions behind them.
  const footer = () => {
    const look = { size: 'large', fullWidth: true, loading: checkIn.busy } as const;
    if (canValidate) {
      return <Button {...look} title={t('visitDetail.altValidateBtn')} onPress={checkIn.validateOtherwise} />;
    }
    if (!canCheckIn) return undefined;
    if (!isGroup) return <Button {...look} title={t('visitDetail.markArrival')} onPress={checkIn.checkIn} />;
    // Counts only ticked visitors who have not arrived: if two are ticked and a reread shows one
    // of them as arrived, 1 is left. At 0 the button must stay disabled, or an empty list would be
    // sent; after a failure, useCheckIn would take that for done, since every() holds for an empty
    // list.
    const count = checkIn.ticked.length;
    const title = count ? t('visitDetail.registerArrival', { count }) : t('visitDetail.selectWhoArrived');
    return <Button {...look} title={title} disabled={!count} onPress={checkIn.checkInTicked} />;
  };

  // Visitors are keyed by position, as in useCheckIn, so the list is mapped whole. A group's
  // missing plates are asked for on the visitors' cards; the field further down is for a single
  // visitor, and only if the visit has no plate yet.
  return (
    <FormScreen footer={footer()}>
      <View style={styles.row}>
        <Badge size="large" {...getStatusBadge('visit', status)} />
        <Badge size="large" variant="neutral" text={getVisitTypeLabel(visit.visitType)} />
      </View>

      {status === 'CHECKED_IN' && (
        <Notice tone="success" icon={null} title={t('visitDetail.alreadyCheckedIn')}>
          {!!visit.checkedInAt && (
            <Text style={styles.text}>{t('visitDetail.enteredAt', { date: formatDateTime(visit.checkedInAt) })}</Text>
          )}
          {!!fullNameOf(visit.checkedInBy) && (
            <Text style={styles.text}>{t('visitDetail.byUser', { name: fullNameOf(visit.checkedInBy) })}</Text>
          )}
        </Notice>
      )}
      {canValidate && (
        <Notice tone="warning" title={t('visitDetail.awaitingOwner')} text={t('visitDetail.altValidateHint')} />
      )}

      <VisitFacts visit={visit} unit={unit} />

      <View style={styles.row}>
        <Heading>{t('common.visitors')}</Heading>
        <Badge
          size="small"
          variant="neutral"
          text={t(visitors.length === 1 ? 'visitDetail.personCountOne' : 'visitDetail.personCountOther', {
            count: visitors.length,
          })}
        />
      </View>
      {visitors.map((visitor, position) => (
        <VisitorCard
          key={position}
          visitor={visitor}
          position={position}
          inGroup={isGroup}
          checkIn={isGuard && isGroup && !visitor.arrived && status !== 'CHECKED_IN' ? checkIn : undefined}
        />
      ))}

      {!isGuard && (
        <View ref={pass} onLayout={goToNewPass} style={styles.pass}>
          <PassCard visit={visit} unit={unit} building={recordOf(user?.propertyId)} mayShare={mayShare} />
        </View>
      )}

      {canCheckIn && (
        <>
          {!isGroup && !visit.plate && (
            <PlateField value={checkIn.plate} onChange={checkIn.setPlate} disabled={checkIn.busy} />
          )}
          <NoteField
            label={t('visitDetail.checkInNoteLabel')}
            placeholder={t('visitDetail.checkInNotePlaceholder')}
            value={checkIn.note}
            onChange={checkIn.setNote}
            disabled={checkIn.busy}
          />
        </>
      )}
      {canDelete && <DeleteButton title={t('visitDetail.delete')} loading={remove.busy} onPress={remove.run} />}
    </FormScreen>
  );
}

/**
 * The negative margin of pass takes back exactly what its padding adds, so the content after it
 * does not move down.
 */
const styles = StyleSheet.create({
  pass: { paddingBottom: SPACING.lg, marginBottom: -SPACING.lg }, // some air below when the page opens there
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  text: TEXTS.small,
});
