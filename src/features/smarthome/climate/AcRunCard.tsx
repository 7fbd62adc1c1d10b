/*
 * Shows one of three things: the run in progress, a note that the area is booked, or the fields to
 * start a run. Which one follows from the props alone, so after a start or stop the parent has to
 * pass a new `manual` for the card to change. Temperatures are typed as text and go through
 * `withTemp`, which reads and checks them before `start` or `change` is run. While one of the
 * calls is busy, the controls beside it are disabled or show that they are loading.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { ClimateRun, RunChange, TimedRun } from '@/api/smartHome';
import { COLORS, FONTS, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { useAction } from '@/kit/forms/useAction';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { isInRange, readTemp, showTemp } from './temperature';
import { TempField } from './TempField';

/**
 * Text, because the chips' values are text; `begin` turns the chosen one into a number when the
 * run starts.
 */
const DURATIONS = ['30', '60', '90', '120'] as const;

interface Props {
  /** The area it cools: names it in a toast that comes after the person has left the page. */
  area: string;
  /** The timed run in progress. */
  manual?: TimedRun | null;
  /** Filled in for a new run. */
  defaultTemp: number;
  /** Whether the person may change and stop the run in progress. */
  canControl: boolean;
  /** The area is booked now: nobody starts a run. */
  reserved?: boolean;
  /**
   * May resolve without a run, in which case no end time is known.
   */
  onStart: (run: ClimateRun) => Promise<TimedRun | null | undefined>;
  onChange: (change: RunChange) => Promise<unknown>;
  onStop: () => Promise<unknown>;
}

/** Switches an air conditioner on for a while: starts a run, changes its temperature, stops it. */
export function AcRunCard({ area, manual, defaultTemp, canControl, reserved, onStart, onChange, onStop }: Props) {
  const { t } = useTranslation('smarthome');
  const [minutes, setMinutes] = useState<(typeof DURATIONS)[number]>('60');
  // Empty means that nothing was typed, and the standard temperature counts.
  const [typed, setTyped] = useState('');
  const told = { failure: t('climate.run.failed'), about: () => area };
  const start = useAction(onStart, {
    ...told,
    // The end time comes from the answer and not from the chosen minutes. Without a run in it
    // there is no time to tell, hence null.
    success: (run) => (run ? t('climate.run.started', { time: formatTime(run.until) }) : null),
  });
  const change = useAction(onChange, {
    ...told,
    // Tells the temperature that was asked for, taken from the call's argument; the result is not
    // looked at.
    success: (_, { targetTemp }) => t('climate.run.changed', { temp: showTemp(targetTemp) }),
  });
  const stop = useAction(onStop, { ...told, success: t('climate.run.stopped') });
  const press = useDoubleTapGuard(!!manual); // a second touch of "start" would stop it at once

  // The one gate for typed temperatures: `act` gets a number within the range, and anything else
  // ends in an error toast without a call being made.
  const withTemp = (text: string, act: (targetTemp: number) => void) => {
    const targetTemp = readTemp(text);
    if (isInRange(targetTemp)) act(targetTemp);
    else toast.error(t('climate.run.errorTemp'));
  };

  const begin = () => {
    // As text, so that it can be shown in the field and take the place of an empty entry, passing
    // through the same check as a typed one.
    const standard = showTemp(defaultTemp);
    return (
      <>
        <Text style={styles.text}>{t('climate.run.helper')}</Text>
        <ChoiceChips
          accessibilityLabel={t('climate.run.title')}
          options={DURATIONS.map((value) => ({ value, label: t('climate.run.minutes', { count: Number(value) }) }))}
          value={minutes}
          narrowest={60}
          onChange={setMinutes}
          disabled={start.busy}
        />
        <TempField
          label={t('climate.run.temp')}
          value={typed}
          standard={standard}
          onChange={setTyped}
          disabled={start.busy}
        />
        <Button
          title={t('climate.run.start')}
          icon="timer"
          loading={start.busy}
          onPress={press(() =>
            withTemp(typed || standard, (targetTemp) => start.run({ minutes: Number(minutes), targetTemp })),
          )}
        />
      </>
    );
  };

  // The key is made of temperature and end, so a run that changed, here or elsewhere, mounts
  // `ChangeTemp` anew with the current temperature. Change and stop disable each other, so the two
  // calls don't overlap.
  const underWay = ({ targetTemp, until }: TimedRun) => (
    <>
      <Text style={styles.active}>
        {t('climate.run.active', { temp: showTemp(targetTemp), time: formatTime(until) })}
      </Text>
      {canControl ? (
        <>
          <ChangeTemp
            key={`${targetTemp} ${until}`}
            current={targetTemp}
            busy={change.busy}
            disabled={stop.busy}
            onPress={(text) => withTemp(text, (temp) => change.run({ targetTemp: temp }))}
          />
          <Button
            title={t('climate.run.stop')}
            variant="outline"
            loading={stop.busy}
            disabled={change.busy}
            onPress={press(stop.run)}
          />
        </>
      ) : (
        <Text style={styles.text}>{t('climate.run.byOther')}</Text>
      )}
    </>
  );

  // A run in progress comes before a booking: it can still be changed or stopped while the area is
  // reserved.
  return (
    <Card title={t('climate.run.title')}>
      {manual && underWay(manual)}
      {!manual && (reserved ? <Text style={styles.text}>{t('climate.run.reserved')}</Text> : begin())}
    </Card>
  );
}

interface ChangeProps {
  current: number;
  busy: boolean;
  disabled: boolean;
  onPress: (text: string) => void;
}

/** Changes the temperature of the run in progress. */
function ChangeTemp({ current, busy, disabled, onPress }: ChangeProps) {
  const { t } = useTranslation('smarthome');
  // The initial value is read at mounting only; without the key set in `underWay` the field would
  // keep the old temperature after a change.
  const [typed, setTyped] = useState(showTemp(current));
  return (
    <>
      <TempField label={t('climate.run.temp')} value={typed} onChange={setTyped} disabled={busy || disabled} />
      <Button
        title={t('climate.run.changeTemp')}
        loading={busy}
        disabled={disabled || !typed || readTemp(typed) === current}
        onPress={() => onPress(typed)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  active: { ...TYPOGRAPHY.body, fontFamily: FONTS.semiBold, color: COLORS.accent },
});
