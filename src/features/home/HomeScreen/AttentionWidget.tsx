/*
 * Turns the `attention` load into two kinds of rows: counts, which get their icon, words and
 * destination from `ALERTS`, and cars, each with a button that marks it as departed. Marking asks
 * first and then sends; the car is hidden while that runs and is taken out of the load's data on
 * success. After a failure the server's overtime list tells whether the mark arrived all the same.
 */
import { visitsAPI, type Visit } from '@/api/visits';
import { COLORS } from '@/config/theme';
import { useTranslation, type TextKey } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import type { IconName } from '@/kit/Icon';
import type { Block } from '@/kit/loading/InTurn';
import { openRoute, type Navigation, type PlainRoute } from '@/kit/routing/openRoute';
import { AlertRow } from '../AlertRow';
import { ItemCard } from './ItemCard';
import type { HomeLoads } from './loads';
import { Widget } from './Widget';

type Alert = { screen: PlainRoute; icon: IconName; tone: 'danger' | 'accent'; label: TextKey<'home'> };

/**
 * Keyed by the alert's `type`. The order on the screen is that of the load, not of this table.
 */
const ALERTS: Record<string, Alert> = {
  openReports: { icon: 'triangle-alert', tone: 'danger', label: 'attention.reports', screen: 'Reports' },
  unreadMessages: { icon: 'messages-square', tone: 'accent', label: 'attention.messages', screen: 'ChatsList' },
  unreadBroadcasts: { icon: 'megaphone', tone: 'accent', label: 'attention.broadcasts', screen: 'BroadcastsList' },
};

interface Props extends Pick<Block, 'stays'> {
  load: HomeLoads['attention'];
  navigation: Navigation;
}

/** What a guard should see to: unread news, and cars that stay too long. */
export function AttentionWidget({ load, navigation }: Props) {
  const { t } = useTranslation('home');
  const { setData, reload } = load;
  // The lookup below relies on this filter, as a type without an entry would give undefined there.
  // `Object.hasOwn` also keeps out inherited names such as 'toString'.
  const alerts = load.data.alerts.filter(({ type, count }) => Object.hasOwn(ALERTS, type) && count > 0);

  const markCarDeparted = useAction(
    async ({ _id }: Visit) => {
      try {
        await visitsAPI.markDeparted(_id);
      } catch (failure) {
        // Not awaited, so the check below doesn't have to wait for the list to be refreshed.
        void reload();
        // An error doesn't prove that the mark failed, as only the answer may have been lost. A
        // car that is no longer in the overtime list counts as departed, and the action then ends
        // as a success.
        await afterLostAnswer(async () => {
          const { visits } = await visitsAPI.getOvertime();
          return !visits?.some((car) => car._id === _id);
        })(failure);
      }
    },
    {
      // Busy per car, so marking one hides only that one and leaves the others as they are.
      busyKey: (car) => car._id,
      ask: ({ plate }) => ({
        title: t('attention.departConfirmTitle', { plate }),
        message: t('attention.departConfirmMessage'),
        confirmText: t('attention.departConfirm'),
      }),
      about: ({ plate }) => plate,
      // Filters the data as it is now, not as it was when the button was pressed, so a reload in
      // between is not undone. If that reload already dropped the car, nothing changes.
      done: (_, car) => setData((now) => ({ ...now, cars: now.cars.filter(({ _id }) => _id !== car._id) })),
      success: (_, { plate }) => t('attention.departed', { plate }),
      failure: () => t('attention.departError'),
    },
  );

  // A car disappears as soon as it is marked. If the request fails it is back, even if the list can't be reloaded.
  const cars = load.data.cars.filter(({ _id }) => !markCarDeparted.isBusy(_id));

  return (
    <Widget
      title={t('attention.title')}
      load={load}
      failure={t('widgetError.attention')}
      rows={2}
      empty={{ icon: 'shield-check', text: t('attention.allClear') }}
    >
      {alerts.map(({ type, count }) => {
        const { icon, tone, label, screen } = ALERTS[type];
        return (
          <AlertRow
            key={type}
            icon={icon}
            tone={tone}
            label={t(label)}
            spoken={`${t(label)}: ${count}`}
            count={count}
            onPress={() => openRoute(navigation, screen)}
          />
        );
      })}
      {cars.map((car) => (
        <ItemCard
          key={car._id}
          icon="car"
          tone={COLORS.danger}
          edge={COLORS.danger}
          title={t('attention.carOvertime', { plate: car.plate })}
          details={[car.unit, t('attention.overtimeBy', { hours: car.hoursElapsed })].filter(Boolean).join(' · ')}
          end={
            <Button
              title={t('attention.markDeparted')}
              accessibilityLabel={t('attention.markDepartedA11y', { plate: car.plate })}
              variant="danger"
              size="small"
              icon="log-out"
              onPress={() => markCarDeparted.run(car)}
            />
          }
        />
      ))}
    </Widget>
  );
}
