import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { User } from '../../../api/records';
import { recordOf } from '../../../api/refs';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation, type TextKey } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Card } from '../../../kit/Card';
import { Heading } from '../../../kit/Heading';
import { getStatusLabel, getStatusMeta } from '../../../kit/status';

const ACCOUNT_STATUSES: Record<string, TextKey<'profile'> | undefined> = {
  PENDING: 'accountStatus.PENDING',
  REJECTED: 'accountStatus.REJECTED',
  SUSPENDED: 'accountStatus.SUSPENDED',
};

/** The account, the current building and the unit there. */
export function InfoCards({ user }: { user: User }) {
  const { t } = useTranslation('profile');
  const building = recordOf(user.propertyId);
  const unit = recordOf(user.unitId);
  const { status } = user;
  const statusKey = status && ACCOUNT_STATUSES[status];

  return (
    <>
      <InfoCard title={t('accountInfo')}>
        <Row label={t('email')} value={user.email} />
        <Row label={t('phone')} value={user.phone} />
        {!!status && status !== 'APPROVED' && (
          <Row label={t('status')}>
            <Badge
              size="small"
              text={statusKey ? t(statusKey) : getStatusLabel('membership', status)}
              variant={getStatusMeta('membership', status).variant}
            />
          </Row>
        )}
      </InfoCard>

      {building && (
        <InfoCard title={t('assignedProperty')}>
          <Row label={t('name')} value={building.name} />
          <Row label={t('address')} value={building.address} />
          <Row label={t('city')} value={[building.city, building.country].filter(Boolean).join(', ')} />
        </InfoCard>
      )}

      {unit && (
        <InfoCard title={t('unitInfo')}>
          <Row label={t('tower')} value={unit.tower} />
          <Row label={t('floor')} value={unit.floor} />
          <Row label={t('number')} value={unit.number} />
          {user.isTenant && (
            <Row label={t('type')}>
              <Badge size="small" text={t('tenant')} variant="info" />
            </Row>
          )}
          {user.isBoardMember && (
            <Row label={t('member')}>
              <Badge size="small" text={t('board')} variant="warning" />
            </Row>
          )}
        </InfoCard>
      )}
    </>
  );
}

const InfoCard = ({ title, children }: { title: string; children: ReactNode }) => (
  <Card style={styles.card}>
    <Heading>{title}</Heading>
    {children}
  </Card>
);

/** Nothing for a value the record lacks. */
function Row({ label, value, children }: { label: string; value?: string | number; children?: ReactNode }) {
  if (!children && (value === undefined || value === null || value === '')) return null;
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      {children ?? (
        <Text selectable style={styles.value}>
          {value}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: SPACING.lg, gap: SPACING.md },
  // What doesn't fit beside its label stands below it.
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.lg, rowGap: 2 },
  label: { ...TYPOGRAPHY.body, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.body, maxWidth: '100%', color: COLORS.text },
});
