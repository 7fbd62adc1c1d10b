/*
 * Draws an incident for both the round under way and the look back on a round, with the time and
 * anything below the location left to the caller.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { RoundIncident } from '@/api/patrol';
import { SPACING, TEXTS } from '@/config/theme';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { getStatusMeta, statusBadgeProps } from '@/kit/values/status';

interface Props {
  incident: RoundIncident;
  /**
   * Already formatted by the caller. When it is missing or empty, the head shows just the icon and
   * the badge.
   */
  time?: string;
  children?: ReactNode;
}

/** What was reported during a round. */
export function IncidentCard({ incident, time, children }: Props) {
  // One lookup feeds the icon's colour and the badge, so the two can't disagree.
  const severity = getStatusMeta('incidentSeverity', incident.severity);
  return (
    <Card gap={SPACING.sm}>
      <View style={styles.head}>
        <Icon name="triangle-alert" size={18} color={severity.color} />
        <Badge size="small" {...statusBadgeProps(severity)} />
        {!!time && <Text style={styles.time}>{time}</Text>}
      </View>
      <Text style={styles.description}>{incident.description}</Text>
      <IconLine icon="map-pin">{incident.location}</IconLine>
      {children}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  time: { ...TEXTS.small, marginLeft: 'auto' },
  description: TEXTS.plain,
});
