import { StyleSheet, Text } from 'react-native';
import type { ReservationDetail } from '@/api/reservations';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Facts } from '@/kit/Facts';
import { SkeletonText } from '@/kit/loading/Skeleton';

interface Props {
  /** Absent where the server doesn't tell the person who they are. */
  others: ReservationDetail['coParticipants'];
  /** Whether the list of them is here yet. */
  state: 'loading' | 'failed' | 'loaded';
}

/** Who else has a place in a shared slot. */
export function Sharers({ others = [], state }: Props) {
  const { t } = useTranslation('reservations');
  return (
    <Card title={t('detail.participantsTitle')}>
      {state === 'loading' && <SkeletonText lines={2} />}
      {state === 'failed' && <Text style={styles.text}>{t('detail.participantsError')}</Text>}
      {state === 'loaded' && !others.length && <Text style={styles.text}>{t('detail.participantsPrivate')}</Text>}
      <Facts
        facts={others.map(({ name, unit, spots = 1 }) => ({
          label: name || t('detail.neighbor'),
          value: [unit, t('detail.people', { count: spots })].filter(Boolean).join(' · '),
        }))}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
