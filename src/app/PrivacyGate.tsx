/*
 * Shows a layer over the app while the session's user carries the `needsPrivacyAcceptance` flag,
 * and offers to read the policy, accept it or sign out. Nothing here closes the layer directly:
 * both actions change the session, and the layer follows from that.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { authAPI } from '@/api/auth';
import { COLORS, FONTS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { openPrivacyPolicy } from '@/kit/fields/privacyPolicy';
import { useAction } from '@/kit/forms/useAction';
import { Layer } from '@/kit/layout/Layer';
import { useAuth } from '@/session/session';
import { GateCard } from './GateCard';

/** Covers the app until the signed-in user has accepted the current privacy policy. The server says who must. */
export function PrivacyGate() {
  const { isAuthenticated, user, refreshUser, signOut } = useAuth();
  const { t } = useTranslation('auth');
  const accept = useAction(
    async () => {
      // The order matters: the user is fetched again only after the server has noted the
      // acceptance, or the flag would come back still set and the gate would stay. If the second
      // call fails, the gate stays too, although the acceptance was sent.
      await authAPI.acceptPrivacy();
      await refreshUser();
    },
    { repeatable: true, show: 'dialog', failureTitle: t('errorTitle'), failure: t('privacy.gateError') },
  );
  const leave = useAction(signOut);
  // Either action locks both buttons, so nobody accepts while being signed out.
  const busy = accept.busy || leave.busy;

  // `onClose` does nothing on purpose: a request to close the layer must not get the user past it.
  return (
    <Layer
      visible={isAuthenticated && Boolean(user?.needsPrivacyAcceptance)}
      onClose={() => undefined}
      label={t('privacy.gateTitle')}
    >
      <View style={styles.backdrop}>
        <GateCard icon="shield-check" title={t('privacy.gateTitle')} body={t('privacy.gateBody')} maxWidth={440}>
          <Pressable onPress={() => openPrivacyPolicy(user?.privacyUrl)} role="link" style={styles.quiet}>
            <Text style={styles.link}>{t('privacy.gateRead')}</Text>
          </Pressable>
          <Button
            title={t('privacy.gateAccept')}
            onPress={accept.run}
            loading={accept.busy}
            disabled={busy}
            size="large"
            fullWidth
          />
          <Pressable
            onPress={() => leave.run()}
            disabled={busy}
            role="button"
            style={[styles.quiet, busy && styles.disabled]}
          >
            <Text style={styles.signOut}>{t('privacy.gateSignOut')}</Text>
          </Pressable>
        </GateCard>
      </View>
    </Layer>
  );
}

const styles = StyleSheet.create({
  backdrop: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: SPACING.lg,
    backgroundColor: COLORS.overlayHeavy,
  },
  quiet: { minHeight: 44, justifyContent: 'center' },
  disabled: { opacity: 0.5 },
  link: {
    color: COLORS.accent,
    fontFamily: FONTS.semiBold,
    fontSize: 15,
    textAlign: 'center',
    textDecorationLine: 'underline',
  },
  signOut: { color: COLORS.textSecondary, fontFamily: FONTS.medium, fontSize: 15 },
});
