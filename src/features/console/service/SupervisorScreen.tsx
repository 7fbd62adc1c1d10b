import { Linking, StyleSheet } from 'react-native';
import { API_URL } from '../../../config';
import { logFailure } from '../../../config/log';
import { SPACING } from '../../../config/theme';
import { useTranslation } from '../../../i18n/text';
import { Button } from '../../../kit/Button';
import { ScreenContainer } from '../../../kit/ScreenContainer';
import { EmptyState } from '../../../kit/states';
import { useAuth } from '../../../session/session';
import { panelAddress } from './panelAddress';

/** Sends supervisors to their panel, which is a web page of its own. */
export default function SupervisorScreen() {
  const { t } = useTranslation('nav');
  const { t: ofConsole } = useTranslation('superadmin');
  const { signOut } = useAuth();
  const open = () => Linking.openURL(panelAddress(API_URL)).catch((error) => logFailure('Supervisor panel:', error));
  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.page}>
      <EmptyState
        icon="monitor-smartphone"
        title={t('supervisorWebOnlyTitle')}
        message={t('supervisorWebOnly')}
        actionLabel={ofConsole('supervisorPanel.openWeb')}
        onAction={open}
      />
      <Button title={t('supervisorLogout')} variant="outline" size="small" icon="log-out" onPress={signOut} />
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  page: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: SPACING.sm },
});
