import { Platform, StyleSheet } from 'react-native';
import { API_URL, WEB_ORIGIN } from '@/config';
import { logFailure } from '@/config/log';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { EmptyState } from '@/kit/loading/states';
import { openPage } from '@/platform/openPage';
import { useAuth } from '@/session/session';
import { panelAddress } from './panelAddress';

const PANEL = panelAddress(API_URL);
/** In a browser, this screen appears at the panel's own address if no panel is served there: a link would lead back. */
const isMissing = Platform.OS === 'web' && PANEL === `${WEB_ORIGIN}/supervisor`;

/** Sends supervisors to their panel, which is a web page of its own. */
export default function SupervisorScreen() {
  const { t } = useTranslation('nav');
  const { t: ofConsole } = useTranslation('superadmin');
  const { signOut } = useAuth();
  const open = () => openPage(PANEL).catch((error) => logFailure('Supervisor panel:', error));
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.page}>
      {isMissing ? (
        <EmptyState icon="monitor-smartphone" title={t('supervisorMissingTitle')} message={t('supervisorMissing')} />
      ) : (
        <EmptyState
          icon="monitor-smartphone"
          title={t('supervisorWebOnlyTitle')}
          message={t('supervisorWebOnly')}
          actionLabel={ofConsole('supervisorPanel.openWeb')}
          onAction={open}
        />
      )}
      <Button title={t('supervisorLogout')} variant="outline" size="small" icon="log-out" onPress={signOut} />
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: SPACING.sm },
});
