/*
 * Shows the outcome of a booking purely from the route's params, without loading anything. Whether
 * approval is needed sets the icon, colour and wording at the top, and later also where the first
 * button leads. The facts, picture and usage rules each appear only if their data came along, and
 * two buttons then lead on to a list of bookings or to the home tab.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatCurrency, formatDayLabel, formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { WidePicture } from '@/kit/files/WidePicture';
import { FormScreen } from '@/kit/forms/FormScreen';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import type { ScreenProps } from '@/kit/routing/screens';
import { toDateKey } from '@/kit/values/dateKey';
import { useAuth } from '@/session/session';
import { climateLabel } from '../climate';

/** Sums up what was just booked, or sent for approval. */
export default function ReservationConfirmedScreen({ navigation, route }: ScreenProps<'ReservationConfirmed'>) {
  const { t } = useTranslation('reservations');
  // The role only picks the tab of the last button: ADMIN and BOARD land on the dashboard, others
  // on the home tab.
  const { hasRole } = useAuth();
  // The page copes with being opened without params: each field is then undefined and `cost` is 0,
  // so what follows has to allow for missing values.
  const booked = route.params ?? {};
  const { spaceName, imageUrl, usageRules, needsApproval, startTime, endTime, cost = 0, rentalName } = booked;
  const day = formatDayLabel(startTime);
  // Needs both ends, so that a missing one leaves the value empty and not half a range.
  const time = startTime && endTime && `${formatTime(startTime)} – ${formatTime(endTime)}`;

  /** `popTo` goes back to a list that is already open, and else replaces this page, to which nobody should return. */
  const openList = () => {
    // The order matters: without `forUnit` the way leads to the list of bookings even if approval
    // is needed. Only a booking made for a unit goes on to the queue of pending ones or to the
    // calendar, which opens on the booked day when the start is known.
    if (!booked.forUnit) navigation.popTo('Reservations');
    else if (needsApproval) navigation.popTo('PendingReservations');
    else navigation.popTo('CalendarReservations', startTime ? { day: toDateKey(startTime) } : undefined);
  };

  // The key is put together from two choices, so the texts need all four forms. A booking that
  // needs approval, in an area without rules, gives `confirmed.subtitlePending` plus `NoRules`,
  // that is `confirmed.subtitlePendingNoRules`.
  const told = needsApproval ? 'confirmed.subtitlePending' : 'confirmed.subtitle';
  return (
    <FormScreen>
      <View style={styles.head}>
        <Icon
          name={needsApproval ? 'clock' : 'circle-check'}
          size={44}
          color={needsApproval ? COLORS.warning : COLORS.success}
        />
        <Heading style={styles.title}>{t(needsApproval ? 'confirmed.titlePending' : 'confirmed.title')}</Heading>
        <Text style={styles.told}>{t(usageRules ? told : `${told}NoRules`)}</Text>
      </View>

      {!!(spaceName || day || cost > 0) && (
        <Card gap={SPACING.md}>
          <Facts
            facts={[
              { label: t('confirmed.space'), value: spaceName },
              { label: t('confirmed.date'), value: day },
              { label: t('confirmed.time'), value: time },
              { label: t('rental.option'), value: rentalName },
              { label: t('rental.people'), value: booked.people || null },
              cost > 0 && { label: t(rentalName ? 'rental.payTotal' : 'confirmed.cost'), value: formatCurrency(cost) },
              { label: t('climate.label'), value: climateLabel(booked.climate) },
            ]}
          />
        </Card>
      )}
      {!!imageUrl && <WidePicture url={imageUrl} label={spaceName ?? ''} opens={false} style={styles.picture} />}
      {!!usageRules && (
        <Card gap={SPACING.sm}>
          <Heading icon="clipboard-list">{t('confirmed.rulesTitle')}</Heading>
          <Text selectable style={styles.text}>
            {usageRules}
          </Text>
        </Card>
      )}

      <Button title={t('confirmed.viewReservations')} fullWidth onPress={openList} />
      <Button
        title={t('confirmed.goHome')}
        variant="outline"
        fullWidth
        onPress={() => navigation.popTo('MainTabs', { screen: hasRole(['ADMIN', 'BOARD']) ? 'Dashboard' : 'Home' })}
      />
    </FormScreen>
  );
}

/**
 * The picture's height follows from its width at 16:9 up to the limit: a width of 320 gives 180,
 * and 640 gives 360. Beyond that width the height stays at 360.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', gap: SPACING.sm, paddingVertical: SPACING.md },
  title: { ...TYPOGRAPHY.h2, textAlign: 'center' },
  told: { ...TEXTS.quiet, textAlign: 'center' },
  picture: { height: 'auto', aspectRatio: 16 / 9, maxHeight: 360 },
  text: TEXTS.plain,
});
