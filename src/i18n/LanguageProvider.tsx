import { createContext, useContext, useEffect, useMemo, useState, type ReactNode } from 'react';
import { storage } from '@/platform/storage';
import i18n, { changeLanguage, detectDeviceLang, initI18n, normalizeLang, type Language } from './i18n';

const LANGUAGE_KEY = '@app_language';

interface LanguageValue {
  language: Language;
  /** Fails when the texts can't be had: in a browser without a connection. */
  setLanguage: (language: Language) => Promise<void>;
}

const LanguageContext = createContext<LanguageValue | null>(null);

/** Starts in the device's language, then takes the one chosen on this device. */
export function LanguageProvider({ children }: { children: ReactNode }) {
  const [language, setCurrent] = useState(() => {
    const detected = detectDeviceLang();
    initI18n(detected);
    return detected;
  });

  useEffect(() => {
    restoreChoice().then((chosen) => chosen && setCurrent(chosen));
  }, []);

  const value = useMemo(
    () => ({
      language,
      setLanguage: async (next: Language) => {
        await changeLanguage(next);
        setCurrent(next);
        await storage.set(LANGUAGE_KEY, next).catch(() => undefined); // the choice then holds for this run only
      },
    }),
    [language],
  );
  return <LanguageContext.Provider value={value}>{children}</LanguageContext.Provider>;
}

async function restoreChoice(): Promise<Language | undefined> {
  try {
    const stored = await storage.get(LANGUAGE_KEY);
    const chosen = stored ? normalizeLang(stored) : undefined;
    if (!chosen || chosen === i18n.language) return undefined;
    await changeLanguage(chosen);
    return chosen;
  } catch {
    return undefined; // the device's language stays
  }
}

export function useLanguage() {
  const value = useContext(LanguageContext);
  if (!value) throw new Error('useLanguage must be used within LanguageProvider');
  return value;
}
