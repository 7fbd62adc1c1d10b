/*
 * Shows the guard a large verdict on whether a frequent visitor may enter, and registers the entry
 * if so. The visitor arrives through the route, either from a scanned pass with its token or from
 * a list with an id, and the token decides which calls are used from then on. The verdict starts
 * from that admission and can turn into a refusal when the server rejects the entry. A successful
 * entry is recorded in the route's params, which hides the form and shows the confirmation.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { frequentVisitorsAPI, type FrequentVisitor } from '@/api/frequentVisitors';
import { idOf, recordOf } from '@/api/refs';
import { withAlpha } from '@/config/color';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { useSendOnce, WHILE_TRYING } from '@/kit/forms/useSendOnce';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { isBuildingOff } from '@/kit/loading/asyncDataError';
import { HandedOn } from '@/kit/loading/HandedOn';
import { Notice } from '@/kit/Notice';
import type { Routes, ScreenProps } from '@/kit/routing/screens';
import { formatUnit } from '@/kit/values/units';
import { PlateField } from '../../PlateField';
import { admissionOf } from '../admission';
import { FrequentVisitorInfo } from './FrequentVisitorInfo';

type Admission = Routes['FrequentVisitorCheckIn'];

/** Whether a frequent visitor may enter now, in letters that can be read from afar, and their entry. */
export default function FrequentVisitorCheckInScreen({ navigation, route }: ScreenProps<'FrequentVisitorCheckIn'>) {
  // Once the entry is registered, or without a visitor, the reread gives undefined instead of
  // asking the server again. The entered flag is laid over the admission from the params, because
  // a reread admission is built from the visitor and the token and isn't told about the entry.
  return (
    <HandedOn<Admission>
      record={route.params}
      reread={async ({ visitor, qrToken, entered }) =>
        visitor && !entered ? admissionOf(await rereadVisitor(visitor, qrToken), qrToken) : undefined
      }
    >
      {(admission) => (
        <CheckIn
          admission={{ ...admission, entered: route.params?.entered }}
          onEntered={() => navigation.setParams({ entered: true })}
          onBack={navigation.goBack}
        />
      )}
    </HandedOn>
  );
}

interface Props {
  admission: Admission;
  onEntered: () => void;
  onBack: () => void;
}

function CheckIn({ admission, onEntered, onBack }: Props) {
  const { t } = useTranslation('security');
  const { visitor, qrToken, visitorId, entered } = admission;
  const [plate, setPlate] = useState('');
  // The admission only provides the first value; afterwards the verdict changes through setVerdict
  // alone.
  const [{ canAccess, message }, setVerdict] = useState(admission);

  // The kind contains the visitor's id, so entries of different visitors are kept apart.
  const enter = useSendOnce({
    kind: `entry of ${visitorId ?? visitor?._id}`,
    // A scanned pass is checked in by its token, anyone else by id. The visitor can be relied on
    // here because the form is not drawn without one.
    send: async (typed?: string) => {
      if (qrToken) await frequentVisitorsAPI.checkIn(qrToken, typed);
      else await frequentVisitorsAPI.checkInById(visitorId ?? visitor!._id, typed);
    },
    // Entries have no record that guards can read, only the time of the last one.
    list: async () => [{ _id: (await rereadVisitor(visitor!, qrToken)).lastAccessAt ?? '' }],
    // The list holds a single item, made from this visitor's own last entry, so there is nothing
    // to compare. Only its time can tell whether an entry has got through.
    isSame: () => true,
    // The list above puts the time into _id, and here it is taken out again. It is an empty string
    // for a visitor without an earlier entry.
    madeAt: ({ _id: time }) => time,
    about: () => 'entry',
    triedFor: WHILE_TRYING,
  });
  // A plate of nothing but spaces is sent as undefined, so the entry is registered without one.
  const register = useAction(() => enter(plate.trim() || undefined), {
    show: 'dialog',
    failureTitle: t('frequentCheckIn.checkInError'),
    about: () => visitor?.name,
    failure: ({ status, said, cause }) => {
      // The server judged again: since the pass was read its hours have ended, say, or its owner has deleted it.
      const isJudged = (status === 403 && !isBuildingOff(cause)) || status === 404;
      // A refusal turns the screen red and removes the plate field and the button. A 500, or a 403
      // because the building is off, leaves the verdict as it was, and the guard can try again.
      if (isJudged) setVerdict({ canAccess: false, message: said });
      return said ?? t('frequentCheckIn.checkInErrorText');
    },
    success: t('frequentCheckIn.checkInSuccessMsg'),
    done: onEntered,
  });

  // This return has to stay below the hooks, since React needs the same hooks to run in each
  // render.
  if (!visitor) return <Unreadable onBack={onBack} />;
  const unit = formatUnit(recordOf(visitor.unitId)) || t('common.na');
  const tone = canAccess ? COLORS.success : COLORS.danger;

  // The form needs both a positive verdict and no entry so far, so a second press after success
  // isn't possible. The last button always goes back; only its title depends on whether a pass was
  // scanned.
  return (
    <FormScreen>
      <View style={[styles.verdict, { borderColor: tone, backgroundColor: withAlpha(tone, 0.14) }]}>
        <Icon name={canAccess ? 'circle-check' : 'circle-x'} size={72} color={tone} />
        <Heading style={[styles.title, { color: tone }]}>
          {t(canAccess ? 'frequentCheckIn.accessAllowed' : 'frequentCheckIn.accessDenied')}
        </Heading>
        <Text style={styles.name}>{visitor.name}</Text>
        <Text style={styles.unit}>{unit}</Text>
        {!!message && <Text style={styles.message}>{message}</Text>}
      </View>

      {canAccess && !entered && (
        <>
          <PlateField
            value={plate}
            onChange={setPlate}
            returnKeyType="done"
            onSubmitEditing={() => register.run()}
            disabled={register.busy}
          />
          <Button
            title={t('frequentCheckIn.registerAccess')}
            size="large"
            fullWidth
            loading={register.busy}
            onPress={register.run}
          />
        </>
      )}
      <Notice tone="success" alert title={entered && t('frequentCheckIn.accessRegistered')} />

      <FrequentVisitorInfo visitor={visitor} unit={unit} />
      <Button
        title={t(qrToken ? 'common.scanAnother' : 'frequentCheckIn.back')}
        variant="outline"
        fullWidth
        onPress={onBack}
      />
    </FormScreen>
  );
}

/** The visitor as they are now, with the server's verdict. Whoever is no longer listed may not enter. */
async function rereadVisitor(visitor: FrequentVisitor, qrToken?: string): Promise<FrequentVisitor> {
  // With a token the server judges the pass itself, and its verdict is attached to the visitor,
  // where admissionOf receives both together.
  if (qrToken) {
    const { frequentVisitor, accessCheck } = await frequentVisitorsAPI.validateQR(qrToken);
    return { ...frequentVisitor, accessCheck };
  }
  // Without a token, the visitor is looked up among the active ones of their unit. If they are
  // missing, the old record is kept so that the name can still be shown, but with access refused.
  const { frequentVisitors } = await frequentVisitorsAPI.getAll({ unitId: idOf(visitor.unitId), activeOnly: true });
  return frequentVisitors?.find(({ _id }) => _id === visitor._id) ?? { ...visitor, accessCheck: { allowed: false } };
}

/**
 * Stands in for the whole check-in when the route brought no visitor, and offers only the way
 * back.
 */
function Unreadable({ onBack }: { onBack: () => void }) {
  const { t } = useTranslation('security');
  return (
    <ScreenContainer padded width="form" contentContainerStyle={styles.unreadable}>
      <Icon name="circle-x" size={72} color={COLORS.danger} />
      <Heading style={styles.name}>{t('frequentCheckIn.readError')}</Heading>
      <Text style={styles.unit}>{t('frequentCheckIn.readErrorText')}</Text>
      <Button title={t('common.back')} onPress={onBack} />
    </ScreenContainer>
  );
}

/**
 * In unreadable, flexGrow lets the content fill the height of the screen, which gives
 * justifyContent the room to center it.
 */
const styles = StyleSheet.create({
  verdict: { alignItems: 'center', gap: SPACING.sm, padding: SPACING.xl, borderRadius: RADIUS.xl, borderWidth: 2 },
  title: { ...TYPOGRAPHY.h1, textAlign: 'center' },
  name: { ...TYPOGRAPHY.h3, color: COLORS.text, textAlign: 'center' },
  unit: { ...TYPOGRAPHY.bodyLg, color: COLORS.gray800, textAlign: 'center' },
  message: { ...TYPOGRAPHY.body, color: COLORS.gray800, textAlign: 'center' },
  unreadable: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: SPACING.lg },
});
