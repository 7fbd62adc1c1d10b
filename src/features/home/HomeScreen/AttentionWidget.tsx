import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Visit } from '../../../api/records';
import { visitsAPI } from '../../../api/visits';
import { withAlpha } from '../../../config/color';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import { useTranslation, type TextKey } from '../../../i18n/text';
import { Badge } from '../../../kit/Badge';
import { Button } from '../../../kit/Button';
import { Icon, type IconName } from '../../../kit/Icon';
import { useAction } from '../../../kit/useAction';
import type { Navigation } from '../featureCards';
import { ItemCard } from './ItemCard';
import type { HomeLoads } from './loads';
import { Widget } from './Widget';

const ALERTS: Record<string, { icon: IconName; tone: string; label: TextKey<'home'>; open: (to: Navigation) => void }> =
  {
    openReports: {
      icon: 'triangle-alert',
      tone: COLORS.danger,
      label: 'attention.reports',
      open: (to) => to.navigate('Reports'),
    },
    unreadMessages: {
      icon: 'messages-square',
      tone: COLORS.accent,
      label: 'attention.messages',
      open: (to) => to.navigate('ChatsList'),
    },
    unreadBroadcasts: {
      icon: 'megaphone',
      tone: COLORS.accent,
      label: 'attention.broadcasts',
      open: (to) => to.navigate('BroadcastsList'),
    },
  };

/** What a guard should see to: unread news, and cars that stay too long. */
export function AttentionWidget({ load, navigation }: { load: HomeLoads['attention']; navigation: Navigation }) {
  const { t } = useTranslation('home');
  const { setData, reload } = load;
  const alerts = load.data.alerts.filter(({ type, count }) => Object.hasOwn(ALERTS, type) && count > 0);

  const depart = useAction(
    async (car: Visit) => {
      setData((current) => ({ ...current, cars: current.cars.filter(({ _id }) => _id !== car._id) }));
      try {
        await visitsAPI.markDeparted(car._id);
      } catch (error) {
        void reload(); // brings the car back
        throw error;
      }
    },
    {
      busyKey: (car) => car._id,
      ask: ({ plate }) => ({
        title: t('attention.departConfirmTitle', { plate }),
        message: t('attention.departConfirmMessage'),
        confirmText: t('attention.departConfirm'),
      }),
      success: (_, { plate }) => t('attention.departed', { plate }),
      failure: () => t('attention.departError'),
    },
  );

  return (
    <Widget
      title={t('attention.title')}
      load={load}
      failure={t('widgetError.attention')}
      rows={2}
      empty={{ icon: 'shield-check', text: t('attention.allClear') }}
    >
      {() =>
        alerts.length + load.data.cars.length > 0 && (
          <>
            {alerts.map(({ type, count }) => {
              const { icon, tone, label, open } = ALERTS[type];
              return (
                <Pressable
                  key={type}
                  role="button"
                  aria-label={`${t(label)}: ${count}`}
                  onPress={() => open(navigation)}
                  style={({ pressed }) => [styles.alert, pressed && styles.pressed]}
                >
                  <View style={[styles.tile, { backgroundColor: withAlpha(tone, 0.14) }]}>
                    <Icon name={icon} size={20} color={tone} />
                  </View>
                  <Text style={styles.label}>{t(label)}</Text>
                  <Badge text={String(count)} variant="danger" size="small" style={styles.count} />
                  <Icon name="chevron-right" size={18} color={COLORS.textTertiary} />
                </Pressable>
              );
            })}
            {load.data.cars.map((car) => (
              <ItemCard
                key={car._id}
                icon="car"
                tone={COLORS.danger}
                edge={COLORS.danger}
                wrap
                title={t('attention.carOvertime', { plate: car.plate })}
                details={[car.unit, t('attention.overtimeBy', { hours: car.hoursElapsed })].filter(Boolean).join(' · ')}
                end={
                  <Button
                    title={t('attention.markDeparted')}
                    accessibilityLabel={t('attention.markDepartedA11y', { plate: car.plate })}
                    variant="danger"
                    size="small"
                    icon="log-out"
                    onPress={() => depart.run(car)}
                  />
                }
              />
            ))}
          </>
        )
      }
    </Widget>
  );
}

const styles = StyleSheet.create({
  alert: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 56,
    padding: SPACING.md,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  pressed: { backgroundColor: COLORS.surfaceLight },
  tile: { width: 36, height: 36, borderRadius: RADIUS.sm, alignItems: 'center', justifyContent: 'center' },
  label: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text, flex: 1 },
  count: { alignSelf: 'center' },
});
