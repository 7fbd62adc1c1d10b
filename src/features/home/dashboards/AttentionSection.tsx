import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AttentionAlert } from '@/api/stats';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Notice } from '@/kit/Notice';
import type { Navigation } from '@/kit/routing/openRoute';
import { SectionHead } from '@/kit/SectionHead';
import { AlertCard } from './AlertCard';
import { totalOf } from './alerts';

const SHOWN = 3;

interface Props {
  alerts: AttentionAlert[];
  navigation: Navigation;
  onOpen: (alert: AttentionAlert) => void;
  /** Whether a link below tells how many alerts there are, if not all are shown. */
  tellsRest?: boolean;
  /** In place of the alerts, while they load or if that failed. */
  instead?: ReactNode;
}

/** The first few alerts, at the top of a dashboard. */
export function AttentionSection({ alerts, navigation, onOpen, tellsRest, instead }: Props) {
  const { t } = useTranslation('adminUsers');
  const total = totalOf(alerts);
  const seeAll = { label: t('dashboard.attention.seeAll'), onPress: () => navigation.navigate('Attention') };
  return (
    <View style={styles.section}>
      <SectionHead
        title={t('dashboard.sections.attention')}
        count={total > 0 ? String(total) : undefined}
        link={alerts.length ? seeAll : undefined}
      />
      {instead ||
        (alerts.length ? (
          alerts
            .slice(0, SHOWN)
            .map((alert) => <AlertCard key={alert.type} alert={alert} onPress={() => onOpen(alert)} />)
        ) : (
          <Notice tone="success" title={t('dashboard.empty.title')} text={t('dashboard.empty.subtitle')} />
        ))}
      {tellsRest && alerts.length > SHOWN && (
        <Button title={`${seeAll.label} (${alerts.length})`} variant="text" size="small" onPress={seeAll.onPress} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ section: { gap: SPACING.sm } });
