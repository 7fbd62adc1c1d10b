/*
 * Starts the app: the platform is set up as the module loads, then a splash stands in until the
 * typeface is there or a timer runs out, and after that the shell mounts the providers around the
 * navigator. The two gates sit at different depths, because the version gate must cover everything
 * while the privacy gate needs the session.
 */
import { useEffect, useState } from 'react';
import { StatusBar } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { LanguageProvider } from '@/i18n/LanguageProvider';
import { BootSplash } from '@/kit/BootSplash';
import { DialogHost, ToastProvider } from '@/kit/feedback';
import { KeyboardProvider } from '@/kit/layout/keyboard';
import AppNavigator from '@/navigation/AppNavigator';
import { setUpPlatform } from '@/platform/setUp';
import { useTypeface } from '@/platform/useTypeface';
import { SeasonProvider } from '@/session/season';
import { AuthProvider } from '@/session/session';
import { PrivacyGate } from './PrivacyGate';
import { VersionGateProvider } from './VersionGate';

const FONTS_LIMIT = 3000;

setUpPlatform();

/** Waits for the typeface, but never longer than three seconds. */
export default function App() {
  const fontsLoaded = useTypeface();
  const [waitedEnough, setWaitedEnough] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setWaitedEnough(true), FONTS_LIMIT);
    return () => clearTimeout(timer);
  }, []);

  // Neither flag is reset here once the timer has fired, so a typeface that arrives late doesn't
  // mount the shell anew.
  return fontsLoaded || waitedEnough ? <Shell /> : <BootSplash />;
}

/** The providers' order matters: each may use only those around it. */
export function Shell() {
  // PrivacyGate calls `useAuth`, so it must stay inside AuthProvider.
  return (
    <SafeAreaProvider initialMetrics={initialWindowMetrics}>
      <StatusBar barStyle="light-content" />
      <LanguageProvider>
        <VersionGateProvider>
          <KeyboardProvider>
            <AuthProvider>
              <SeasonProvider>
                <ToastProvider>
                  <AppNavigator />
                  <PrivacyGate />
                  <DialogHost />
                </ToastProvider>
              </SeasonProvider>
            </AuthProvider>
          </KeyboardProvider>
        </VersionGateProvider>
      </LanguageProvider>
    </SafeAreaProvider>
  );
}
