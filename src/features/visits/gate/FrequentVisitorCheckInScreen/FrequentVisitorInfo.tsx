/*
 * Shows a guard the details of a frequent visitor, with the access rules and past entries folded
 * away until asked for. The outer component holds the toggle and always shows the personal data.
 * Details turns the schedule, the expiry and the entry figures into texts, with a fallback where a
 * visitor has no slots or no last day.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor, ScheduleSlot } from '@/api/frequentVisitors';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { Facts } from '@/kit/Facts';
import { Figures } from '@/kit/Figures';
import { longDay } from '../../frequentVisitor';

/** The visitor's data and, behind a toggle, when they may come and how often they have. */
export function FrequentVisitorInfo({ visitor, unit }: { visitor: FrequentVisitor; unit: string }) {
  const { t } = useTranslation('security');
  const { name, document, phone, relationship, note } = visitor;
  // Starts closed. The same flag sets the title of the toggle, so the text and the state can't
  // drift apart.
  const [open, setOpen] = useState(false);
  return (
    <>
      <Card title={t('frequentCheckIn.visitorInfo')}>
        <Facts
          facts={[
            { label: t('frequentCheckIn.name'), value: name },
            { label: t('frequentCheckIn.document'), value: document },
            { label: t('frequentCheckIn.phone'), value: phone },
            { label: t('frequentCheckIn.relationship'), value: relationship },
            { label: t('frequentCheckIn.note'), value: note },
            { label: t('common.destinationUnit'), value: unit },
          ]}
        />
      </Card>
      <Collapsible
        title={t(open ? 'frequentCheckIn.hideDetails' : 'frequentCheckIn.showDetails')}
        open={open}
        onChange={setOpen}
      >
        <Details visitor={visitor} />
      </Collapsible>
    </>
  );
}

function Details({ visitor }: { visitor: FrequentVisitor }) {
  const { t } = useTranslation('security');
  // The defaults cover fields that are undefined: without a schedule there are no slots to
  // describe, and without a count the total shows 0.
  const { accessType, schedule = [], validUntil, accessCount = 0, lastAccessAt, lastAccessPlate } = visitor;
  // One line of text per slot, so a visitor with two slots on the same day gets two lines. The
  // name of the day comes from the owner's texts, the sentence around it from those of security.
  const describe = ({ dayOfWeek, startTime: start, endTime: end }: ScheduleSlot) =>
    t('frequentCheckIn.scheduleSlot', { day: longDay(dayOfWeek), start, end });
  // Comes out empty when there is no last day, and the fallback about no expiration takes its
  // place below.
  const lastDay = formatDate(validUntil, { year: 'numeric', month: 'long', day: 'numeric' });
  // Any type other than PERMANENT is labelled as scheduled, but the allowed days appear only for
  // SCHEDULED itself. Joining an empty schedule gives an empty string, which leads to the text for
  // no schedule. The last entry and its plate are added to the figures only if they exist, while
  // the total is always there, even at 0.
  return (
    <>
      <Card title={t('frequentCheckIn.accessSchedule')}>
        <Facts
          facts={[
            {
              label: t('frequentCheckIn.accessType'),
              value: t(accessType === 'PERMANENT' ? 'frequentCheckIn.permanent' : 'frequentCheckIn.scheduled'),
            },
          ]}
        />
        {accessType === 'SCHEDULED' && (
          <View style={styles.days}>
            <Text style={styles.label}>{t('frequentCheckIn.allowedDays')}</Text>
            <Text style={styles.text}>{schedule.map(describe).join('\n') || t('frequentCheckIn.noSchedule')}</Text>
          </View>
        )}
        <Facts
          facts={[{ label: t('frequentCheckIn.validity'), value: lastDay || t('frequentCheckIn.noExpiration') }]}
        />
      </Card>
      <Figures
        figures={[
          { label: t('frequentCheckIn.totalAccesses'), value: accessCount },
          ...(lastAccessAt ? [{ label: t('frequentCheckIn.lastAccess'), value: formatDate(lastAccessAt) }] : []),
          ...(lastAccessPlate ? [{ label: t('frequentCheckIn.lastPlate'), value: lastAccessPlate }] : []),
        ]}
      />
    </>
  );
}

const styles = StyleSheet.create({
  label: TEXTS.small,
  text: TEXTS.plain,
  days: { gap: SPACING.xs, padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight },
});
