/*
 * Loads the announcement named in the route and lays it out in the theme of its style: head first,
 * then a body of facts, picture, text, actions and statistics. The loaded message is the one
 * shared state: marking as read patches it in place, and deleting clears it when there is no
 * screen to go back to. The style is worked out on each render, even before the data arrives,
 * because the header colours and the refresh indicator need a theme from the start.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { broadcastsAPI } from '@/api/broadcasts';
import { logSlip } from '@/config/log';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { DeleteButton } from '@/kit/DeleteButton';
import { useEventFonts } from '@/kit/displayFonts';
import { toast } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { useHeaderColors } from '@/kit/layout/useHeaderColors';
import { pullToRefresh } from '@/kit/loading/refresh';
import { ErrorState, LoadingState, StaleBanner } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionTitle } from '@/kit/SectionHead';
import { mediaUrl } from '@/kit/values/media';
import { shareRemoteImage } from '@/kit/values/share';
import { useCounting } from '@/session/counters';
import { useAuth } from '@/session/session';
import { broadcastImageFileName, canShareBroadcastImage } from '../rules';
import { BROADCAST_THEMES, DEFAULT_HEADER, hasKeyFacts, normalizeBroadcastStyle } from '../styles';
import { BroadcastHero } from './BroadcastHero';
import { useHeroInfo } from './heroInfo';
import { KeyFactsCard } from './KeyFactsCard';
import { LinkButton } from './LinkButton';
import { NoticePicture } from './NoticePicture';
import { Statistics } from './Statistics';

/** One announcement in the look of its style. Opening it marks it read. */
export default function BroadcastDetailScreen({ navigation, route }: ScreenProps<'BroadcastDetail'>) {
  const { t } = useTranslation('broadcasts');
  const { hasRole } = useAuth();
  const { refreshCounts } = useCounting();
  const { messageId } = route.params;
  const load = useAsyncData(async () => (await broadcastsAPI.getById(messageId)).message, [messageId]);
  const { data: message, error, loading, setData } = load;
  const fontsReady = useEventFonts();
  const infoOf = useHeroInfo();
  // `message` is undefined during the first load, so a style has to come out of undefined too. The
  // hook for the header colours below must run on every render and can't wait for the data.
  const style = normalizeBroadcastStyle(message?.style);
  const theme = BROADCAST_THEMES[style];
  useHeaderColors(theme.header ?? DEFAULT_HEADER);

  // Has a value only while a loaded message is unread. The effect depends on this id and not on
  // the message, so a reload that brings a new object for the same unread message doesn't send the
  // request again. Once `isRead` is patched, the id turns undefined and the effect returns at
  // once.
  const unreadId = message && !message.isRead ? message._id : undefined;
  useEffect(() => {
    if (!unreadId) return;
    broadcastsAPI.markAsRead(unreadId).then(
      () => {
        // Patched only after the server has accepted. If the data was cleared meanwhile, `held` is
        // undefined and stays so.
        setData((held) => held && { ...held, isRead: true });
        // Runs after the server has stored the reading, because counts fetched earlier would still
        // include this message.
        void refreshCounts();
      },
      logSlip, // it stays unread until it is opened again
    );
  }, [unreadId, setData, refreshCounts]);

  const picture = mediaUrl(message?.imageUrl);
  // Without a picture nothing happens. A falsy answer from the share helper shows the error toast.
  const share = useAction(async () => {
    const title = message?.title ?? '';
    const options = { fileName: broadcastImageFileName(title), message: title, dialogTitle: t('detail.share') };
    if (picture && !(await shareRemoteImage(picture, options))) toast.error(t('detail.shareError'));
  });
  const remove = useAction(() => broadcastsAPI.remove(messageId), {
    ask: () => ({
      title: t('detail.deleteConfirmTitle'),
      message: t('detail.deleteConfirmMsg', { title: message?.title ?? '' }),
      confirmText: t('detail.deleteConfirm'),
      cancelText: t('detail.deleteKeep'),
      destructive: true,
    }),
    repeatable: true,
    about: () => message?.title,
    success: t('detail.deleted'),
    failure: t('detail.deleteError'),
    // Without a screen to go back to, this one stays open. The data has to be cleared before the
    // reload, since `content` shows a held message in preference to any error; with it gone, a
    // `notFound` answer can take its place.
    whenInFront: () => {
      if (navigation.canGoBack()) return navigation.goBack();
      setData(undefined);
      void load.reload();
    },
  });

  const content = () => {
    // A held message comes before loading and error, so a reload that is running or has failed
    // keeps the announcement on screen, with the stale banner above the body. Only without a
    // message do the loading state and then the error show, and with none of the three nothing is
    // drawn.
    if (!message) {
      if (loading) return <LoadingState variant="detail" style={styles.body} />;
      const title = error?.kind === 'notFound' ? t('detail.notFound') : undefined;
      return error && <ErrorState error={error} title={title} onRetry={load.reload} />;
    }
    // `canEdit` governs both editing and deleting. A link needs a `refId` and is hidden from the
    // SECURITY role; any kind other than `EVENT` opens the assembly screen. Statistics need the
    // `stats` themselves besides the right to see them.
    const { keyFacts, content: text, editedAt, canEdit, link, isSender, canSeeStats, stats } = message;
    const isLetter = style === 'official'; // the letter renders facts and text itself
    return (
      <>
        <BroadcastHero message={message} style={style} info={infoOf(message)} fontsReady={fontsReady} />
        <View style={styles.body}>
          <StaleBanner load={load} />
          {!isLetter && hasKeyFacts(keyFacts) && <KeyFactsCard facts={keyFacts} theme={theme} />}
          {picture && <NoticePicture uri={picture} title={message.title} small={style === 'maintenance'} />}
          {picture && canShareBroadcastImage(hasRole) && (
            <Button
              title={t('detail.share')}
              icon="share-2"
              variant="secondary"
              fullWidth
              loading={share.busy}
              onPress={share.run}
            />
          )}
          {!isLetter && !!text && (
            <Card variant="elevated" gap={SPACING.sm}>
              <SectionTitle title={t('detail.messageLabel')} />
              <Text selectable style={styles.text}>
                {text}
              </Text>
            </Card>
          )}
          {!!editedAt && (
            <Text style={styles.edited}>{t('detail.edited', { when: formatMoment(editedAt, 'numeric') })}</Text>
          )}
          {canEdit && (
            <>
              <Button
                title={t('detail.edit')}
                icon="pencil"
                variant="outline"
                fullWidth
                onPress={() => navigation.navigate('EditBroadcast', { messageId: message._id })}
              />
              <DeleteButton title={t('detail.delete')} loading={remove.busy} onPress={remove.run} />
            </>
          )}
          {!!link?.refId && !hasRole(['SECURITY']) && (
            <LinkButton
              link={link}
              colors={theme.cta}
              onPress={() =>
                link.kind === 'EVENT'
                  ? navigation.navigate('EventDetail', { eventId: link.refId })
                  : navigation.navigate('AssemblyDetail', { assemblyId: link.refId })
              }
            />
          )}
          {(isSender || canSeeStats) && stats && (
            <Statistics message={message} onPress={() => navigation.navigate('BroadcastReadStatus', { messageId })} />
          )}
        </View>
      </>
    );
  };
  // Until the data arrives, the tint comes from the theme that an undefined style resolves to.
  return (
    <ScreenContainer
      width="form"
      refreshControl={pullToRefresh(load, { tint: theme.accent, text: theme.header?.tint })}
    >
      {content()}
    </ScreenContainer>
  );
}

const styles = StyleSheet.create({
  body: { gap: SPACING.lg, padding: SPACING.lg, paddingBottom: SPACING.xl },
  text: { ...TYPOGRAPHY.bodyLg, color: COLORS.text },
  edited: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, textAlign: 'center' },
});
