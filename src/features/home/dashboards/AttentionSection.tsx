import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { AttentionAlert } from '../../../api/stats';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Icon } from '../../../kit/Icon';
import type { Navigation } from '../featureCards';
import { SectionTitle } from '../HomeScreen/Widget';
import { AlertCard } from './AlertCard';
import { totalOf } from './alerts';
import { AllDone } from './AllDone';

const SHOWN = 3;

interface Props {
  /** Those that this person is to see. */
  alerts: AttentionAlert[];
  navigation: Navigation;
  onOpen: (alert: AttentionAlert) => void;
  /** Ends with a link that tells how many there are. */
  tellsRest?: boolean;
  /** In place of the alerts: they are on their way, or didn't come. */
  instead?: ReactNode;
}

/** The first few matters that wait, at the top of a dashboard. */
export function AttentionSection({ alerts, navigation, onOpen, tellsRest, instead }: Props) {
  const { t } = useTranslation('adminUsers');
  const total = totalOf(alerts);
  const seeAll = () => navigation.navigate('Attention');
  return (
    <View style={styles.section}>
      <View style={styles.head}>
        <SectionTitle title={t('dashboard.sections.attention')} />
        {total > 0 && (
          <View style={styles.total}>
            <Text style={styles.totalText}>{total}</Text>
          </View>
        )}
        {alerts.length > 0 && (
          <Pressable role="button" hitSlop={8} onPress={seeAll} style={styles.link}>
            <Text style={styles.linkText}>{t('dashboard.attention.seeAll')}</Text>
            <Icon name="chevron-right" size={16} color={COLORS.accent} />
          </Pressable>
        )}
      </View>
      {instead ||
        (alerts.length ? (
          alerts
            .slice(0, SHOWN)
            .map((alert) => <AlertCard key={alert.type} alert={alert} onPress={() => onOpen(alert)} />)
        ) : (
          <AllDone title={t('dashboard.empty.title')} subtitle={t('dashboard.empty.subtitle')} />
        ))}
      {tellsRest && alerts.length > SHOWN && (
        <Pressable role="button" onPress={seeAll} style={styles.rest}>
          <Text style={styles.linkText}>{`${t('dashboard.attention.seeAll')} (${alerts.length})`}</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: SPACING.sm },
  head: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44 },
  total: {
    minWidth: 24,
    height: 24,
    paddingHorizontal: 6,
    borderRadius: RADIUS.full,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: COLORS.danger,
  },
  totalText: { fontFamily: FONTS.bold, fontSize: 12, lineHeight: 16, color: COLORS.textInverse },
  link: { flexDirection: 'row', alignItems: 'center', gap: 2, minHeight: 44, marginLeft: 'auto' },
  linkText: { ...TYPOGRAPHY.label, color: COLORS.accent },
  rest: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
});
