/*
 * Shows the facts of a user on up to three cards: contact data, building and unit. The building
 * and unit cards depend on recordOf giving a record for the user's reference, so either can be
 * absent. Rows that do not apply are passed to Facts as false or with an empty value.
 */
import type { User } from '@/api/records';
import { recordOf } from '@/api/refs';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { getStatusLabel, getStatusMeta } from '@/kit/values/status';

/**
 * Statuses with a wording of their own on this page. The undefined in the type makes the code deal
 * with a status that is not listed.
 */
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
  // PENDING finds its key here and is shown with this page's text; a status outside the table
  // leaves statusKey undefined and gets the general membership label. Without a status, or with
  // APPROVED, the row is left out altogether.
  const statusKey = status && ACCOUNT_STATUSES[status];

  return (
    <>
      <Card title={t('accountInfo')}>
        <Facts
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
      </Card>
      {building && (
        <Card title={t('assignedProperty')}>
          <Facts
            facts={[
              { label: t('name'), value: building.name },
              { label: t('address'), value: building.address },
              { label: t('city'), value: [building.city, building.country].filter(Boolean).join(', ') },
            ]}
          />
        </Card>
      )}
      {unit && (
        <Card title={t('unitInfo')}>
          <Facts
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
        </Card>
      )}
    </>
  );
}
