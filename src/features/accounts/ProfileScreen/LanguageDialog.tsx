/*
 * Lets a person choose the app's language from radio rows built from the table of names, marking
 * the current one. The table is exported because the profile page shows the current name too.
 */
import type { Language } from '@/i18n/i18n';
import { useLanguage } from '@/i18n/LanguageProvider';
import { useTranslation } from '@/i18n/text';
import { RadioRows } from '@/kit/fields/RadioRows';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';

/** Each language by its own name, whatever language the app is in. */
export const LANGUAGES: Record<Language, string> = { es: 'Español', en: 'English' };

export function LanguageDialog({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation('profile');
  const { language, setLanguage } = useLanguage();
  // Closing hangs on the action's done, so the dialog stays open until setLanguage has finished.
  const choosing = useAction(setLanguage, { done: onClose });
  return (
    <CardDialog visible={visible} onClose={onClose} title={t('chooseLanguage')} closeLabel={t('closeLanguage')}>
      <RadioRows
        accessibilityLabel={t('chooseLanguage')}
        value={language}
        onChange={choosing.run}
        options={(Object.keys(LANGUAGES) as Language[]).map((value) => ({ value, title: LANGUAGES[value] }))}
      />
    </CardDialog>
  );
}
