/*
 * Shows one frequent visitor in three parts: personal data, the kind of access with its hours and
 * last day, and the access figures. It holds no state and makes no request; everything comes from
 * the visitor it is given. The access type steers the second part, choosing its icon, its texts
 * and whether there are slots to list.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor, ScheduleSlot } from '@/api/frequentVisitors';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { Figures } from '@/kit/Figures';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { longDay, relLabel } from '../frequentVisitor';
import { mondayFirst, slotStatus } from '../schedule';

/** The visitor's data, when they may come, and how often they have. */
export function FrequentVisitorFacts({ visitor }: { visitor: FrequentVisitor }) {
  const { t } = useTranslation('owner');
  const { name, document, phone, relationship, note, accessType, schedule, validUntil } = visitor;
  // Any type other than 'PERMANENT' is shown as scheduled.
  const isPermanent = accessType === 'PERMANENT';
  // A permanent visitor's schedule is passed over even if the record has one, so no hours appear
  // that don't limit them. The heading above the slots depends on this list and goes away with it.
  const slots = isPermanent ? [] : mondayFirst(schedule);
  // Writes a slot as "08:00 - 12:00". One that ends on the next day, such as 22:00 to 06:00, gets
  // a suffix, since the end would otherwise seem to come before the start.
  const hoursOf = (slot: ScheduleSlot) => {
    const hours = `${slot.startTime} - ${slot.endTime}`;
    return slotStatus(slot) === 'overnight' ? `${hours} ${t('freqVisitorDetail.nextDaySuffix')}` : hours;
  };

  // The slots and the last day share one list, so the last day stands below the hours. A day with
  // two slots has two rows with the same label. In the figures, a missing count reads 0, and a
  // last access that gives no date text reads "-".
  return (
    <>
      <Card title={t('freqVisitorDetail.visitorInfo')}>
        <Facts
          facts={[
            { icon: 'user', label: t('freqVisitorDetail.name'), value: name },
            { icon: 'id-card', label: t('freqVisitorDetail.document'), value: document },
            { icon: 'phone', label: t('freqVisitorDetail.phone'), value: phone },
            { icon: 'users', label: t('freqVisitorDetail.relationship'), value: relLabel(relationship) },
            { icon: 'sticky-note', label: t('freqVisitorDetail.note'), value: note },
          ]}
        />
      </Card>

      <Card title={t('freqVisitorDetail.accessType')}>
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
        <Facts
          facts={[
            ...slots.map((slot) => ({ label: longDay(slot.dayOfWeek), value: hoursOf(slot) })),
            {
              label: t('freqVisitorDetail.validUntil'),
              value: formatDate(validUntil, { day: 'numeric', month: 'long', year: 'numeric' }),
            },
          ]}
        />
      </Card>

      <Heading>{t('freqVisitorDetail.stats')}</Heading>
      <Figures
        figures={[
          { label: t('freqVisitorDetail.accesses'), value: visitor.accessCount ?? 0 },
          { label: t('freqVisitorDetail.lastAccess'), value: formatDate(visitor.lastAccessAt) || '-' },
        ]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  grow: { flex: 1, gap: 2 },
  small: TEXTS.small,
  value: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
});
