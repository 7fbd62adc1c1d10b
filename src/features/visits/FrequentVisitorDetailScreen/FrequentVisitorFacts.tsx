import { StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor } from '../../../api/frequentVisitors';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { formatDate } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { Icon, type IconName } from '../../../kit/Icon';
import { relLabel } from '../frequentVisitor';
import { mondayFirst, slotStatus } from '../schedule';

interface InfoRowProps {
  icon: IconName;
  label: string;
  value: string;
}
const InfoRow = ({ icon, label, value }: InfoRowProps) => (
  <View style={styles.row}>
    <Icon name={icon} size={20} color={COLORS.accent} />
    <View style={styles.grow}>
      <Text style={styles.small}>{label}</Text>
      <Text style={styles.value}>{value}</Text>
    </View>
  </View>
);

/** The visitor's data, when they may come, and how often they have. */
export function FrequentVisitorFacts({ visitor }: { visitor: FrequentVisitor }) {
  const { t } = useTranslation('owner');
  const { name, document, phone, relationship, note, accessType, schedule, validUntil } = visitor;
  const isPermanent = accessType === 'PERMANENT';
  const slots = isPermanent ? [] : mondayFirst(schedule);
  const optional: (InfoRowProps | false)[] = [
    !!document && { icon: 'id-card', label: t('freqVisitorDetail.document'), value: document },
    !!phone && { icon: 'phone', label: t('freqVisitorDetail.phone'), value: phone },
    !!relationship && { icon: 'users', label: t('freqVisitorDetail.relationship'), value: relLabel(relationship) },
    !!note && { icon: 'sticky-note', label: t('freqVisitorDetail.note'), value: note },
  ];

  return (
    <>
      <Card style={styles.card}>
        <Text role="heading" style={styles.title}>
          {t('freqVisitorDetail.visitorInfo')}
        </Text>
        <InfoRow icon="user" label={t('freqVisitorDetail.name')} value={name} />
        {optional
          .filter((row) => row !== false)
          .map((row) => (
            <InfoRow key={row.label} {...row} />
          ))}
      </Card>

      <Card style={styles.card}>
        <Text role="heading" style={styles.title}>
          {t('freqVisitorDetail.accessType')}
        </Text>
        <View style={styles.row}>
          <Icon
            name={isPermanent ? 'calendar-check' : 'clock'}
            size={24}
            color={isPermanent ? COLORS.success : COLORS.warning}
          />
          <View style={styles.grow}>
            <Text style={styles.value}>
              {t(isPermanent ? 'freqVisitorDetail.accessPermanent' : 'freqVisitorDetail.accessScheduled')}
            </Text>
            <Text style={styles.small}>
              {t(isPermanent ? 'freqVisitorDetail.accessPermanentDesc' : 'freqVisitorDetail.accessScheduledDesc')}
            </Text>
          </View>
        </View>
        {slots.length > 0 && <Text style={styles.value}>{t('freqVisitorDetail.allowedSchedules')}</Text>}
        {slots.map((slot, at) => (
          <View key={at} style={styles.pair}>
            <Text style={styles.small}>{t(`days.long.${slot.dayOfWeek as 0}`)}</Text>
            <Text style={styles.small}>
              {slot.startTime} - {slot.endTime}
              {slotStatus(slot) === 'overnight' && ` ${t('freqVisitorDetail.nextDaySuffix')}`}
            </Text>
          </View>
        ))}
        {!!validUntil && (
          <View style={styles.pair}>
            <Text style={styles.small}>{t('freqVisitorDetail.validUntil')}</Text>
            <Text style={styles.value}>
              {formatDate(validUntil, { day: 'numeric', month: 'long', year: 'numeric' })}
            </Text>
          </View>
        )}
      </Card>

      <Card style={styles.card}>
        <Text role="heading" style={styles.title}>
          {t('freqVisitorDetail.stats')}
        </Text>
        <View style={styles.tiles}>
          <View style={styles.tile}>
            <Text style={styles.figure}>{visitor.accessCount ?? 0}</Text>
            <Text style={styles.small}>{t('freqVisitorDetail.accesses')}</Text>
          </View>
          <View style={styles.tile}>
            <Text style={styles.figure}>{formatDate(visitor.lastAccessAt) || '-'}</Text>
            <Text style={styles.small}>{t('freqVisitorDetail.lastAccess')}</Text>
          </View>
        </View>
      </Card>
    </>
  );
}

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, gap: SPACING.md },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  grow: { flex: 1, gap: 2 },
  small: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
  pair: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.md },
  tiles: { flexDirection: 'row', gap: SPACING.md },
  tile: {
    flex: 1,
    alignItems: 'center',
    gap: SPACING.xs,
    padding: SPACING.lg,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  figure: { ...TYPOGRAPHY.h4, color: COLORS.text, textAlign: 'center' },
});
