import { StyleSheet } from 'react-native';
import type { User } from '../../../api/records';
import { recordOf } from '../../../api/refs';
import { SPACING } from '../../../config/theme';
import { useTranslation, type TextKey } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Card } from '../../../kit/Card';
import { Facts, type Fact } from '../../../kit/Facts';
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
      <InfoCard
        title={t('accountInfo')}
        facts={[
          { label: t('email'), value: user.email },
          { label: t('phone'), value: user.phone },
          !!status &&
            status !== 'APPROVED' && {
              label: t('status'),
              value: (
                <Badge
                  size="small"
                  text={statusKey ? t(statusKey) : getStatusLabel('membership', status)}
                  variant={getStatusMeta('membership', status).variant}
                />
              ),
            },
        ]}
      />
      {building && (
        <InfoCard
          title={t('assignedProperty')}
          facts={[
            { label: t('name'), value: building.name },
            { label: t('address'), value: building.address },
            { label: t('city'), value: [building.city, building.country].filter(Boolean).join(', ') },
          ]}
        />
      )}
      {unit && (
        <InfoCard
          title={t('unitInfo')}
          facts={[
            { label: t('tower'), value: unit.tower },
            { label: t('floor'), value: unit.floor },
            { label: t('number'), value: unit.number },
            { label: t('type'), value: user.isTenant && <Badge size="small" text={t('tenant')} variant="info" /> },
            {
              label: t('member'),
              value: user.isBoardMember && <Badge size="small" text={t('board')} variant="warning" />,
            },
          ]}
        />
      )}
    </>
  );
}

const InfoCard = ({ title, facts }: { title: string; facts: (Fact | false)[] }) => (
  <Card style={styles.card}>
    <Heading>{title}</Heading>
    <Facts facts={facts} />
  </Card>
);

const styles = StyleSheet.create({ card: { padding: SPACING.lg, gap: SPACING.md } });
