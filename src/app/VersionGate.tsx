/*
 * Asks the server for the version policy when the foreground check runs, compares it with the
 * app's own version and keeps the outcome as a status. A blocked version gets a full screen above
 * the children, an outdated one a notice at the bottom that can be put off for a day. While
 * blocked, the provider also holds back dialogs and disallows layers, since those could otherwise
 * open above the block. The time of putting off lies in storage and so outlives a restart.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { Keyboard, Platform, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appVersionAPI } from '@/api/appVersion';
import { getAppVersion, IS_HUAWEI, STORAGE_KEYS } from '@/config';
import { logSlip } from '@/config/log';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { holdDialogs } from '@/kit/feedback/dialog';
import { useToastFloor } from '@/kit/feedback/shown';
import { Icon } from '@/kit/Icon';
import { LayersAllowed } from '@/kit/layout/Layer';
import { storage } from '@/platform/storage';
import { getVersionStatus, openStore, type VersionStatus } from '@/session/appVersion';
import { useForegroundCheck } from '@/session/useForegroundCheck';
import { GateCard } from './GateCard';

/**
 * One day in milliseconds: 24 * 3,600,000 = 86,400,000.
 */
const PUT_OFF_FOR = 24 * 3_600_000;

/**
 * A failed read or a text that is no number gives 0, which lies so far back that the notice is
 * due. Showing it once too often is the milder mistake.
 */
const putOffAt = async () => Number(await storage.get(STORAGE_KEYS.UPDATE_NOTICE_DISMISSED_AT).catch(() => null)) || 0;

/**
 * Blocks versions that the server no longer serves, and tells of newer ones. Not in a browser, which always has the
 * newest: there, one mistyped minimum would lock out the very console it is set in.
 */
export function VersionGateProvider({ children }: { children: ReactNode }) {
  const [status, setStatus] = useState<VersionStatus>('ok');
  const [message, setMessage] = useState('');
  const [noticeShown, setNoticeShown] = useState(false);
  // The effect below depends on this flag rather than on the status, so going from "ok" to
  // "outdated" doesn't run it.
  const blocked = status === 'blocked';

  useForegroundCheck(
    async (now) => {
      try {
        // Every build that isn't for Huawei's store asks for the "android" policy.
        const policy = await appVersionAPI.getPublic(IS_HUAWEI ? 'huawei' : 'android');
        const next = getVersionStatus(getAppVersion(), policy);
        setMessage(policy.message ?? '');
        setStatus(next);
        // Storage is read only for an outdated version. Put off 23 hours ago, the difference is
        // 82,800,000 and the notice stays hidden; after 25 hours it is 90,000,000 and the notice
        // returns.
        setNoticeShown(next === 'outdated' && now - (await putOffAt()) > PUT_OFF_FOR);
      } catch (failure) {
        // Without an answer everything stays as it was: nobody is blocked for being offline.
        logSlip(failure);
      }
    },
    { enabled: Platform.OS !== 'web' },
  );

  useEffect(() => {
    if (!blocked) return;
    Keyboard.dismiss(); // or it would go on typing into a field that nobody sees
    holdDialogs(true);
    // Runs when the block is lifted and also on unmounting, so the hold never outlasts the block.
    return () => holdDialogs(false);
  }, [blocked]);

  const putOff = () => {
    // Hidden before the write and whatever becomes of it; if the write fails, the next check may
    // show the notice again.
    setNoticeShown(false);
    storage.set(STORAGE_KEYS.UPDATE_NOTICE_DISMISSED_AT, String(Date.now())).catch(() => undefined);
  };

  // The children stay mounted under the block, so screens keep their state if a later check lifts
  // it. `aria-hidden` keeps screen readers out of them meanwhile.
  return (
    <LayersAllowed.Provider value={!blocked}>
      <View style={styles.app} aria-hidden={blocked}>
        {children}
      </View>
      {blocked ? <BlockingScreen message={message} /> : null}
      {status === 'outdated' && noticeShown ? <UpdateNotice message={message} onLater={putOff} /> : null}
    </LayersAllowed.Provider>
  );
}

/**
 * Offers no way to close it: it goes only when a later check yields another status. An empty
 * message from the server falls back to the translated text.
 */
function BlockingScreen({ message }: { message: string }) {
  const { t } = useTranslation('common');
  return (
    <View style={styles.block}>
      <GateCard
        icon="download"
        title={t('updateGate.requiredTitle')}
        body={message || t('updateGate.requiredBody')}
        maxWidth={420}
      >
        <Text style={styles.version}>{t('updateGate.currentVersion', { version: getAppVersion() })}</Text>
        <Button title={t('updateGate.update')} onPress={openStore} fullWidth />
      </GateCard>
    </View>
  );
}

function UpdateNotice({ message, onLater }: { message: string; onLater: () => void }) {
  const { t } = useTranslation('common');
  // Distance from the screen's lower edge, clear of the system's own bar. With 40 here and a
  // measured height of 120, toasts get a floor of 160; until the first layout the height counts as
  // 0.
  const bottom = useSafeAreaInsets().bottom + SPACING.lg;
  const [height, setHeight] = useState(0);
  useToastFloor(bottom + height);
  return (
    <View
      style={[styles.notice, { bottom }]}
      accessibilityLiveRegion="polite"
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
    >
      <View style={styles.noticeHead}>
        <Icon name="download" size={20} color={COLORS.accent} />
        <Text style={styles.noticeTitle}>{t('updateGate.newVersionTitle')}</Text>
      </View>
      <Text style={styles.noticeBody}>{message || t('updateGate.newVersionBody')}</Text>
      <View style={styles.noticeButtons}>
        <Button title={t('updateGate.later')} onPress={onLater} variant="text" size="small" />
        <Button title={t('updateGate.update')} onPress={openStore} size="small" />
      </View>
    </View>
  );
}

/**
 * The block outranks the notice in both `zIndex` and `elevation`. In `notice`, `elevation` must
 * follow the spread shadow, or the shadow's own value could replace it.
 */
const styles = StyleSheet.create({
  app: { flex: 1 },
  block: {
    position: 'absolute',
    inset: 0,
    zIndex: 9999,
    elevation: 30,
    alignItems: 'center',
    justifyContent: 'center',
    padding: SPACING.xl,
    backgroundColor: COLORS.background,
  },
  version: { ...TYPOGRAPHY.caption, color: COLORS.textTertiary },
  notice: {
    position: 'absolute',
    left: SPACING.lg,
    right: SPACING.lg,
    zIndex: 9998,
    gap: SPACING.sm,
    padding: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.accent,
    backgroundColor: COLORS.surface,
    ...SHADOWS.large,
    elevation: 25,
  },
  noticeHead: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  noticeTitle: { flex: 1, color: COLORS.text, fontFamily: FONTS.semiBold, fontSize: 16, lineHeight: 22 },
  noticeBody: TEXTS.small,
  noticeButtons: { flexDirection: 'row', justifyContent: 'flex-end', gap: SPACING.sm },
});
