/*
 * Shows a single parcel and lets staff hand it over from the same page. The route brings a whole
 * parcel or just its id; the id drives the load, and its result flows through `AsyncScreen` into
 * the cards. `HandOver` reports back through `update`, which writes into that same load, so the
 * page has one source of data for both reading and delivering. Server notifications start further
 * loads of the same id, which means that answers can overlap with a hand-over.
 */
import { StyleSheet, Text, View } from 'react-native';
import { packagesAPI, type Package } from '@/api/packages';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { useHandedOn } from '@/kit/layout/broughtBack';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { ErrorState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import type { ScreenProps } from '@/kit/routing/screens';
import { getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { useAuth } from '@/session/session';
import { HandOver } from './HandOver';
import { PackageFacts } from './PackageFacts';
import { PackagePhoto } from './PackagePhoto';
import { PickupCode } from './PickupCode';
import { Recipient } from './Recipient';

/** One parcel: the people of its unit show its code, the front desk hands it over. */
export default function PackageDetailScreen({ route }: ScreenProps<'PackageDetail'>) {
  const { t } = useTranslation('packages');
  const isStaff = useAuth().hasRole(['SECURITY', 'ADMIN']);
  // `route.params` may be absent, hence the empty object. One of `package` and `packageId` is
  // enough: the list passes the whole parcel, while a caller that knows no more than the id can
  // pass that.
  const { package: opened, packageId, fromScan = false } = route.params ?? {};
  // The id of the handed-on parcel wins over `packageId`. With neither, the id is falsy: that
  // switches the load off through `enabled` and leads to the not-found state below.
  const id = opened?._id || packageId || '';
  const load = useAsyncData(async () => (await packagesAPI.getById(id)).package, [id], {
    known: useHandedOn(opened),
    enabled: !!id,
  });
  useServerEvent('notification', load.reloadQuietly); // it may mean that the parcel was handed over
  /** A response from before the hand-over may arrive after it: a delivered parcel stays delivered. */
  const update = (now: Package) => load.setData((was) => (was?.status === 'DELIVERED' ? was : now));

  // This return has to stay below the hooks, because React needs the same hooks in the same order
  // on every render.
  if (!id) {
    return (
      <ErrorState
        title={t('detail.notFoundTitle')}
        message={t('detail.notFoundText')}
        error={null}
        onRetry={load.reload}
      />
    );
  }
  return (
    <AsyncScreen load={load} width="form">
      {(parcel) => {
        const { status, senderName, unitId, qrToken, notes, photoUrl, deliveredAt } = parcel;
        // Delivery changes three things below: the hand-over form and the pickup code go away, and
        // the banner with the delivery time appears.
        const isDelivered = status === 'DELIVERED';
        // Built once and placed in one of two spots: above the facts after a scan, when the parcel
        // is to be given out at once, and otherwise below the notes. For residents and delivered
        // parcels the value is `false`, which React renders as nothing.
        const handOver = isStaff && !isDelivered && <HandOver parcel={parcel} onChange={update} />;
        return (
          <>
            <View style={styles.head}>
              <View style={styles.row}>
                <IconTile icon="package" size={56} round />
                <Badge {...getStatusBadge('package', status)} />
              </View>
              <Heading level={1}>{senderName}</Heading>
              <Text style={styles.unit}>{formatUnit(unitId) || t('common.na')}</Text>
            </View>
            {fromScan && handOver}
            <PackageFacts parcel={parcel} />
            {!!photoUrl && <PackagePhoto url={photoUrl} />}
            <Recipient person={parcel.recipientId} />
            {!isStaff && !isDelivered && !!qrToken && <PickupCode code={qrToken} />}
            {!!notes && (
              <Card title={t('detail.sectionNotes')}>
                <Text style={styles.notes}>{notes}</Text>
              </Card>
            )}
            {!fromScan && handOver}
            {isDelivered && (
              <Card style={styles.delivered}>
                <Icon name="circle-check" size={48} color={COLORS.success} />
                <Text style={styles.deliveredTitle}>{t('detail.deliveredBanner')}</Text>
                <Text style={styles.unit}>{formatDateTime(deliveredAt) || t('common.na')}</Text>
              </Card>
            )}
          </>
        );
      }}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({
  head: { gap: SPACING.xs },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: SPACING.sm },
  unit: TEXTS.quiet,
  notes: TEXTS.plain,
  delivered: { alignItems: 'center', gap: SPACING.sm },
  deliveredTitle: { ...TYPOGRAPHY.h4, fontFamily: FONTS.bold, color: COLORS.success, textAlign: 'center' },
});
