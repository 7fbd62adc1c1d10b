/*
 * Shows a frequent visitor's personal data and, once the toggle is pressed, the access rules and
 * figures about past entries. The outer component keeps the open state and mounts Details only
 * while it is open. Both pass their values through small helpers that draw nothing for an empty
 * value, so optional fields need no conditions where they are used. Values must therefore reach
 * the helpers as strings, with fallbacks already applied where a gap should be explained.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FrequentVisitor, ScheduleSlot } from '../../../api/frequentVisitors';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { formatDate } from '../../../i18n/format';
import { useTranslation } from '../../../i18n/text';
import { Card } from '../../../kit/Card';
import { Icon } from '../../../kit/Icon';

/** Who they are; when they may come, and how often they came, behind a toggle. */
export function FrequentVisitorInfo({ visitor, unit }: { visitor: FrequentVisitor; unit: string }) {
  const { t } = useTranslation('security');
  // Closing the toggle unmounts Details, so anything kept in its state would be lost; at present
  // it keeps none.
  const [open, setOpen] = useState(false);
  // The unit is passed in as finished text, while the other rows read the visitor directly. The
  // toggle announces its state to screen readers through aria-expanded, since the chevron says
  // nothing to them.
  return (
    <>
      <Card style={styles.card}>
        <Title text={t('frequentCheckIn.visitorInfo')} />
        <Row label={t('frequentCheckIn.name')} value={visitor.name} />
        <Row label={t('frequentCheckIn.document')} value={visitor.document} />
        <Row label={t('frequentCheckIn.phone')} value={visitor.phone} />
        <Row label={t('frequentCheckIn.relationship')} value={visitor.relationship} />
        <Row label={t('frequentCheckIn.note')} value={visitor.note} />
        <Row label={t('common.destinationUnit')} value={unit} />
      </Card>
      <Pressable role="button" aria-expanded={open} onPress={() => setOpen(!open)} style={styles.toggle}>
        <Text style={styles.toggleText}>{t(open ? 'frequentCheckIn.hideDetails' : 'frequentCheckIn.showDetails')}</Text>
        <Icon name={open ? 'chevron-up' : 'chevron-down'} size={20} color={COLORS.textAccent} />
      </Pressable>
      {open && <Details visitor={visitor} />}
    </>
  );
}

function Details({ visitor }: { visitor: FrequentVisitor }) {
  const { t } = useTranslation('security');
  // With returnObjects the translation is a whole array of day names instead of one text. The
  // declared type doesn't follow that, hence the cast by way of unknown.
  const days = t('frequentCheckIn.days', { returnObjects: true }) as unknown as string[];
  // The day's number is used directly as the position in the array, so a slot with dayOfWeek 0
  // takes the first name, and the translations must keep that order. A missing schedule becomes an
  // empty list, then an empty string, and the caller shows the text for no schedule.
  const describe = (schedule: ScheduleSlot[] = []) =>
    schedule
      .map(({ dayOfWeek, startTime: start, endTime: end }) =>
        t('frequentCheckIn.scheduleSlot', { day: days[dayOfWeek], start, end }),
      )
      .join('\n');
  const { accessType, validUntil, accessCount = 0, lastAccessAt, lastAccessPlate } = visitor;
  // The count is turned into a string for a reason beyond its type: Figure skips falsy values, and
  // 0 would vanish, while '0' is drawn. A visitor who has never come thus still sees a total. The
  // validity has a fallback of its own, because an empty date would otherwise drop the row and
  // hide that the access doesn't expire.
  return (
    <>
      <Card style={styles.card}>
        <Title text={t('frequentCheckIn.accessSchedule')} />
        <Row
          label={t('frequentCheckIn.accessType')}
          value={t(accessType === 'PERMANENT' ? 'frequentCheckIn.permanent' : 'frequentCheckIn.scheduled')}
        />
        {accessType === 'SCHEDULED' && (
          <View style={styles.days}>
            <Text style={styles.label}>{t('frequentCheckIn.allowedDays')}</Text>
            <Text style={styles.value}>{describe(visitor.schedule) || t('frequentCheckIn.noSchedule')}</Text>
          </View>
        )}
        <Row
          label={t('frequentCheckIn.validity')}
          value={
            formatDate(validUntil, { year: 'numeric', month: 'long', day: 'numeric' }) ||
            t('frequentCheckIn.noExpiration')
          }
        />
      </Card>
      <Card style={[styles.card, styles.figures]}>
        <Figure label={t('frequentCheckIn.totalAccesses')} value={String(accessCount)} />
        <Figure label={t('frequentCheckIn.lastAccess')} value={formatDate(lastAccessAt)} />
        <Figure label={t('frequentCheckIn.lastPlate')} value={lastAccessPlate} />
      </Card>
    </>
  );
}

/**
 * The heading role lets screen readers jump between the cards.
 */
const Title = ({ text }: { text: string }) => (
  <Text role="heading" style={styles.title}>
    {text}
  </Text>
);

/**
 * An undefined or empty value removes the label too, so a visitor without a phone or a note leaves
 * no gap in the card.
 */
const Row = ({ label, value }: { label: string; value?: string }) =>
  value ? (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <Text style={[styles.value, styles.end]}>{value}</Text>
    </View>
  ) : null;

/**
 * Follows the same rule as Row, but stacks the value above its label. Without a last plate, the
 * remaining figures share the width.
 */
const Figure = ({ label, value }: { label: string; value?: string }) =>
  value ? (
    <View style={styles.figure}>
      <Text style={styles.title}>{value}</Text>
      <Text style={styles.label}>{label}</Text>
    </View>
  ) : null;

/**
 * flexShrink lets a long value, such as a note, wrap within the row instead of running past its
 * edge; React Native doesn't shrink items by default. flexWrap does the same for the figures,
 * which move to a second line when they don't fit.
 */
const styles = StyleSheet.create({
  card: { padding: SPACING.lg, gap: SPACING.md },
  title: { ...TYPOGRAPHY.h4, color: COLORS.text },
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: SPACING.lg },
  label: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.body, color: COLORS.text, flexShrink: 1 },
  end: { textAlign: 'right' },
  days: { gap: SPACING.xs, padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.surfaceLight },
  figures: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-around' },
  figure: { alignItems: 'center' },
  toggle: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: SPACING.sm, minHeight: 44 },
  toggleText: { ...TYPOGRAPHY.button, color: COLORS.textAccent },
});
