/*
 * Shows one assembly as a card that opens it when pressed: title, type, status and date, with a
 * line on top and a green border while it is in progress. What that line says depends on the
 * user's permissions. The card holds no state and passes the whole assembly back to `onOpen`.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Assembly } from '@/api/assembly';
import { COLORS, SPACING } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { getStatusBadge } from '@/kit/values/status';
import { TypeBadge } from '../TypeBadge';
import { useAssemblyPermissions } from '../useAssemblyPermissions';

interface Props {
  assembly: Assembly;
  onOpen: (assembly: Assembly) => void;
}

/**
 * `memo` skips a render while `assembly` and `onOpen` are the same references, so the list should
 * pass a stable callback.
 */
export const AssemblyCard = memo(function AssemblyCard({ assembly, onOpen }: Props) {
  const { t } = useTranslation('assemblies');
  const { canManage, canVote } = useAssemblyPermissions();
  const { title, type, status, convocation, scheduledDate } = assembly;
  const isLive = status === 'IN_PROGRESS';
  // Managing goes before voting: somebody who may do both gets 'list.liveManage', a voter
  // 'list.liveJoin', and anybody else the plain notice that it is live.
  const invitation = canManage ? 'list.liveManage' : canVote ? 'list.liveJoin' : 'detail.liveNow';
  return (
    <Card variant="interactive" gap={SPACING.md} onPress={() => onOpen(assembly)} style={isLive && styles.live}>
      {isLive && (
        <IconLine icon="radio" tone="success">
          {t(invitation)}
        </IconLine>
      )}
      <CardHead title={title} lines={2} />
      <View style={styles.badges}>
        <TypeBadge type={type} size="small" />
        <Badge {...getStatusBadge('assembly', status)} size="small" />
        {convocation === 'SECOND' && <Badge variant="accent" size="small" text={t('convocation.SECOND')} />}
      </View>
      <IconLine icon="calendar">{formatDayTimeLabel(scheduledDate)}</IconLine>
    </Card>
  );
});

const styles = StyleSheet.create({
  live: { borderColor: COLORS.success },
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});
