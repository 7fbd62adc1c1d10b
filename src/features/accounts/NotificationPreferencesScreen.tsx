/*
 * Shows one switch for each notification category and saves every flip at once. The screen changes
 * first and the request follows: flip updates the shown data, queues the request behind earlier
 * work, and finally replaces the shown data with the outcome. Loading goes through the same queue,
 * so a read and a save never overlap. Two refs hold the state behind this: the promise of the last
 * known server state, and a count of presses.
 */
import { useRef } from 'react';
import { StyleSheet, Text } from 'react-native';
import { authAPI } from '@/api/auth';
import { NOTIFICATION_PREFERENCES, type NotificationPreference } from '@/api/enums';
import { fallBackTo, logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useAuth } from '@/session/session';

type Preferences = Partial<Record<NotificationPreference, boolean>>;
/**
 * A category the server says nothing about counts as switched on.
 */
const ALL_ON: Preferences = Object.fromEntries(NOTIFICATION_PREFERENCES.map((category) => [category, true]));

/** Which notices reach the phone. Each switch is saved as it is flipped. */
export default function NotificationPreferencesScreen() {
  const { t } = useTranslation('notifications');
  const { readUser } = useAuth();
  /** What the server has after all that was asked of it. The presses reach it in their order. */
  const stored = useRef(Promise.resolve(ALL_ON));
  const presses = useRef(0);

  // Chains work after whatever was queued before and hands it the resulting preferences. The
  // caller gets the turn itself, rejection included, but the queue keeps a version that falls back
  // to the former state, so one failure does not block the flips that follow.
  const inTurn = (work: (before: Preferences) => Promise<Preferences>) => {
    const before = stored.current;
    const turn = before.then(work);
    stored.current = turn.catch(() => before);
    return turn;
  };
  // The order of the spreads matters: stored values override the defaults, so a saved false stays
  // false.
  const read = async (): Promise<Preferences> => ({ ...ALL_ON, ...(await readUser()).notificationPreferences });
  const preferences = useAsyncData(() => inTurn(read), []);
  const { setData } = preferences;

  const flip = async (category: NotificationPreference, on: boolean) => {
    // Numbers this press, to tell later whether another one came after it.
    const press = ++presses.current;
    setData((shown) => ({ ...shown, [category]: on }));
    const now = await inTurn(async (before) => {
      try {
        await authAPI.updateNotificationPreferences({ [category]: on });
        return { ...before, [category]: on };
      } catch (failure) {
        logSlip(failure);
        // Asks the server what it really holds; if that fails too, the state before this press is
        // taken. The error is shown only when the result differs from the wanted value.
        const found = await read().catch(fallBackTo(before)); // only the answer may have got lost
        if (found[category] !== on) toast.error(t('prefs.saveError'));
        return found;
      }
    });
    // Only the latest press writes its outcome back. If two switches are flipped quickly, the
    // first finishes with press 1 while the count is 2; showing its result would briefly undo the
    // second flip on screen.
    if (press === presses.current) setData(now);
  };

  return (
    <AsyncScreen load={preferences} skeleton="list" width="form">
      {(held) => (
        <>
          <Text style={styles.subtitle}>{t('prefs.subtitle')}</Text>
          <Card variant="outlined" style={styles.note}>
            <Text style={styles.noteText}>{t('prefs.note')}</Text>
          </Card>
          <RowGroup style={styles.rows}>
            {NOTIFICATION_PREFERENCES.map((category) => (
              <SwitchRow
                key={category}
                label={t(`category.${category}.label`)}
                help={t(`category.${category}.desc`)}
                value={held[category] === true}
                onChange={(on) => void flip(category, on)}
                testID={`pref-switch-${category}`}
              />
            ))}
          </RowGroup>
        </>
      )}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({
  subtitle: { ...TYPOGRAPHY.bodyLg, color: COLORS.text },
  note: { padding: SPACING.lg },
  noteText: TEXTS.small,
  rows: { paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm, gap: SPACING.xs },
});
