/*
 * Shows a person's profile and leads to the screens for their account, units and preferences.
 * Signing out and deleting the account happen here, each as an action that asks for confirmation
 * first. Deletion is the delicate one: its request may succeed while the answer is lost, so the
 * code reads the user again and takes a 401 as proof that the account is gone. Both outcomes then
 * report success, but the normal one also signs out on the device. The language dialog is opened
 * by local state, and the building's profile is offered only to administration roles.
 */
import { useState } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from 'react-native';
import { useNavigation } from '@react-navigation/native';
import { ADMINISTRATION } from '@/api/enums';
import { fullNameOf, roleOf } from '@/api/refs';
import { getAppVersion } from '@/config';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useLanguage } from '@/i18n/LanguageProvider';
import { useTranslation } from '@/i18n/text';
import { Avatar } from '@/kit/Avatar';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { toast } from '@/kit/feedback';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { Icon } from '@/kit/Icon';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';
import { getRoleLabel } from '@/kit/values/status';
import { useAuth } from '@/session/session';
import { InfoCards } from './InfoCards';
import { LanguageDialog, LANGUAGES } from './LanguageDialog';

/**
 * Only a 401 counts. A lost connection or a server error says nothing about the session and gives
 * false.
 */
const isSignedOut = (failure: unknown) => toAsyncDataError(failure).status === 401;

/** Everybody's own page: who they are here, and the way to all that concerns their account. */
export default function ProfileScreen() {
  const { t } = useTranslation('profile');
  const navigation = useNavigation();
  // user can be empty here, so the header reads it with optional chaining, the role falls back to
  // RESIDENT and the information cards are left out.
  const { user, readUser, signOut, deleteAccount, hasRole } = useAuth();
  const { language } = useLanguage();
  const [choosingLanguage, chooseLanguage] = useState(false);

  // Only a confirmed press reaches signOut. While it runs, the row shows a spinner in place of its
  // icon.
  const leaving = useAction(signOut, {
    ask: () => ({
      title: t('logoutConfirmTitle'),
      message: t('logoutConfirm'),
      confirmText: t('logout'),
      destructive: true,
    }),
  });
  // Deleting the account ends its session: that tells whether a request without an answer has worked.
  const isGone = () => readUser().then(() => false, isSignedOut);
  // A failed request is passed on to afterLostAnswer together with isGone, which answers true when
  // reading the user fails with 401, and false when the user can still be read or the read fails
  // in another way.
  const deletion = useAction(() => deleteAccount().catch(afterLostAnswer(isGone)), {
    ask: () => ({
      title: t('deleteConfirmTitle'),
      message: t('deleteConfirm'),
      confirmText: t('deleteAccount'),
      destructive: true,
    }),
    show: 'dialog',
    failureTitle: t('deleteErrorTitle'),
    // Some failures are really a finished deletion. If the request may have been carried out and
    // the cause is a 401, the session ended with the account, so success is reported and null is
    // returned in place of an error text. A 401 without maybeDone is still shown as a failure,
    // with the server's message if there is one.
    failure: ({ cause, said, maybeDone }) => {
      if (!maybeDone || !isSignedOut(cause)) return said ?? t('deleteError');
      toast.success(t('accountDeletedMsg'));
      return null;
    },
    // Deleting on the server does not by itself clear the session held on the device, so signing
    // out follows.
    done: () => {
      toast.success(t('accountDeletedMsg')); // before signing out, which unmounts this screen
      // Returned so that the action can wait for the sign-out and not end before it.
      return signOut();
    },
  });

  return (
    <ScreenContainer width="form" padded contentContainerStyle={styles.content}>
      <View style={styles.header}>
        <Pressable
          role="button"
          aria-label={t('avatarA11y')}
          onPress={() => navigation.navigate('EditProfile')}
          style={({ pressed }) => pressed && styles.pressed}
        >
          <Avatar name={[user?.firstName, user?.lastName]} photo={user?.profileImage} size={96} />
        </Pressable>
        <Text role="heading" style={styles.name}>
          {fullNameOf(user)}
        </Text>
        <Badge text={getRoleLabel(roleOf(user) ?? 'RESIDENT')} variant="accent" />
      </View>

      {user && <InfoCards user={user} />}

      <RowGroup title={t('sections.account')}>
        <ListRow title={t('editProfile')} icon="user-pen" onPress={() => navigation.navigate('EditProfile')} />
        <ListRow title={t('changePassword')} icon="key" onPress={() => navigation.navigate('ChangePassword')} />
      </RowGroup>
      <RowGroup title={t('sections.units')}>
        <ListRow title={t('invitations')} icon="mail" onPress={() => navigation.navigate('Invitations')} />
        <ListRow title={t('joinUnit')} icon="plus" onPress={() => navigation.navigate('JoinUnit')} />
      </RowGroup>
      <RowGroup title={t('sections.preferences')}>
        <ListRow
          title={t('language')}
          subtitle={LANGUAGES[language]}
          icon="globe"
          onPress={() => chooseLanguage(true)}
        />
        <ListRow
          title={t('notifications')}
          icon="bell"
          onPress={() => navigation.navigate('NotificationPreferences')}
        />
        {hasRole(ADMINISTRATION) && (
          <ListRow
            title={t('buildingProfile')}
            icon="building-2"
            onPress={() => navigation.navigate('EditBuildingProfile')}
          />
        )}
      </RowGroup>

      <RowGroup>
        <Pressable
          role="button"
          aria-busy={leaving.busy}
          onPress={leaving.run}
          style={({ pressed }) => [styles.logout, pressed && styles.pressed]}
          testID="profile-logout"
        >
          {leaving.busy ? (
            <ActivityIndicator size={20} color={COLORS.danger} /> // without a connection it takes some seconds
          ) : (
            <Icon name="log-out" size={20} color={COLORS.danger} />
          )}
          <Text style={styles.logoutText}>{t('logout')}</Text>
        </Pressable>
      </RowGroup>
      <Button
        title={t('deleteAccount')}
        variant="danger"
        size="small"
        loading={deletion.busy}
        onPress={deletion.run}
        testID="profile-delete-account"
      />
      <Text style={styles.version}>Telqa Home v{getAppVersion()}</Text>
      <LanguageDialog visible={choosingLanguage} onClose={() => chooseLanguage(false)} />
    </ScreenContainer>
  );
}

/**
 * The pressed style is shared by the avatar and the logout row, which are plain Pressables and
 * have to show the touch themselves.
 */
const styles = StyleSheet.create({
  content: { gap: SPACING.lg, paddingBottom: SPACING.xxl },
  header: { alignItems: 'center', gap: SPACING.sm, paddingVertical: SPACING.md },
  pressed: { opacity: 0.7 },
  name: { ...TYPOGRAPHY.h2, alignSelf: 'stretch', color: COLORS.text, textAlign: 'center', marginTop: SPACING.sm },
  logout: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    minHeight: 52,
    paddingHorizontal: SPACING.lg,
  },
  logoutText: { ...TYPOGRAPHY.body, color: COLORS.danger },
  version: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary, textAlign: 'center' },
});
