import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { authAPI } from '../api/auth';
import { COLORS, FONTS, RADIUS, SPACING, TYPOGRAPHY } from '../config/theme';
import { useTranslation } from '../i18n/text';
import { Button } from '../kit/Button';
import { Icon } from '../kit/Icon';
import { Layer } from '../kit/Layer';
import { openPrivacyPolicy } from '../kit/PrivacyConsent';
import { useAction } from '../kit/useAction';
import { useAuth } from '../session/session';

/** Covers the app until the signed-in user has accepted the current privacy policy. The server says who must. */
export function PrivacyGate() {
  const { isAuthenticated, user, refreshUser, signOut } = useAuth();
  const { t } = useTranslation('auth');
  const accept = useAction(
    async () => {
      await authAPI.acceptPrivacy();
      await refreshUser();
    },
    { show: 'dialog', failureTitle: t('errorTitle'), failure: t('privacy.gateError') },
  );
  const leave = useAction(signOut);
  const busy = accept.busy || leave.busy;

  return (
    <Layer visible={isAuthenticated && Boolean(user?.needsPrivacyAcceptance)} onClose={() => undefined}>
      <View style={styles.backdrop}>
        <View style={styles.card}>
          <ScrollView contentContainerStyle={styles.content}>
            <View style={styles.badge}>
              <Icon name="shield-check" size={32} color={COLORS.accent} />
            </View>
            <Text style={styles.title} accessibilityRole="header">
              {t('privacy.gateTitle')}
            </Text>
            <Text style={styles.body}>{t('privacy.gateBody')}</Text>
            <Pressable
              onPress={() => openPrivacyPolicy(user?.privacyUrl)}
              accessibilityRole="link"
              style={styles.quiet}
            >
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
              accessibilityRole="button"
              style={[styles.quiet, busy && styles.disabled]}
            >
              <Text style={styles.signOut}>{t('privacy.gateSignOut')}</Text>
            </Pressable>
          </ScrollView>
        </View>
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
  card: {
    width: '100%',
    maxWidth: 440,
    maxHeight: '90%',
    borderRadius: RADIUS.xl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  content: { alignItems: 'center', gap: SPACING.lg, padding: SPACING.xl },
  badge: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.full,
    backgroundColor: COLORS.overlayAccent,
  },
  title: { ...TYPOGRAPHY.h3, color: COLORS.text, textAlign: 'center' },
  body: { ...TYPOGRAPHY.body, color: COLORS.textSecondary, textAlign: 'center' },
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
