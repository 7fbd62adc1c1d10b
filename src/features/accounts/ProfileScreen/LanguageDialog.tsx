import { Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '../../../config/theme';
import type { Language } from '../../../i18n/i18n';
import { useLanguage } from '../../../i18n/LanguageProvider';
import { useTranslation } from '../../../i18n/text';
import { Icon } from '../../../kit/Icon';
import { CardDialog } from '../../../kit/Sheet';
import { useAction } from '../../../kit/useAction';

/** Each in its own words, whatever the app speaks. */
export const LANGUAGES: Record<Language, string> = { es: 'Español', en: 'English' };

export function LanguageDialog({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation('profile');
  const { language, setLanguage } = useLanguage();
  const choosing = useAction(setLanguage, { done: onClose });
  return (
    <CardDialog visible={visible} onClose={onClose} title={t('chooseLanguage')} closeLabel={t('closeLanguage')}>
      <View role="radiogroup" aria-label={t('chooseLanguage')} style={styles.rows}>
        {(Object.keys(LANGUAGES) as Language[]).map((code) => {
          const chosen = code === language;
          return (
            <Pressable
              key={code}
              role="radio"
              aria-checked={chosen}
              aria-label={LANGUAGES[code]}
              onPress={() => choosing.run(code)}
              style={[styles.row, chosen && styles.chosen]}
            >
              <Text style={styles.text}>{LANGUAGES[code]}</Text>
              {chosen && <Icon name="check" size={20} color={COLORS.accent} />}
            </Pressable>
          );
        })}
      </View>
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 52,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
  },
  chosen: { borderColor: COLORS.borderAccent, backgroundColor: COLORS.overlayAccent },
  text: { ...TYPOGRAPHY.bodyLg, color: COLORS.text },
});
