import { StyleSheet, Text } from 'react-native';
import { authAPI } from '@/api/auth';
import { NOTIFICATION_PREFERENCES, type NotificationPreference } from '@/api/enums';
import { logSlip } from '@/config/log';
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
const ALL_ON: Preferences = Object.fromEntries(NOTIFICATION_PREFERENCES.map((category) => [category, true]));

/** Which notices reach the phone. Each switch is saved as it is flipped. */
export default function NotificationPreferencesScreen() {
  const { t } = useTranslation('notifications');
  const { readUser } = useAuth();
  const preferences = useAsyncData(async (): Promise<Preferences> => {
    const { notificationPreferences } = await readUser();
    return { ...ALL_ON, ...notificationPreferences };
  }, []);
  const { setData } = preferences;

  const flip = async (category: NotificationPreference, on: boolean, before: boolean) => {
    const set = (value: boolean) => setData((held) => held && { ...held, [category]: value });
    set(on);
    try {
      await authAPI.updateNotificationPreferences({ [category]: on });
    } catch (failure) {
      logSlip(failure);
      set(before);
      toast.error(t('prefs.saveError'));
    }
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
                onChange={(on) => void flip(category, on, held[category] === true)}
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
