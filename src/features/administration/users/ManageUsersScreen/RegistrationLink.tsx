/*
 * Gives a screen the dialog with the registration link and the function that opens it. Opening
 * clears the old link, shows the dialog and asks the server for the link; a renewal goes through
 * the same action with `rotate` set. The link reaches `url` only when that action succeeds, and
 * the dialog shows a spinner until then.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { propertiesAPI } from '@/api/properties';
import { idOf } from '@/api/refs';
import { COLORS, RADIUS, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { CardDialog } from '@/kit/layout/Sheet';
import { shareText } from '@/kit/values/share';
import { useAuth } from '@/session/session';

/** The link with which owners sign up by themselves, as a code to scan. `open` shows it. */
export function useRegistrationLink() {
  const { t } = useTranslation('adminUsers');
  const propertyId = idOf(useAuth().user?.propertyId);
  const [visible, setVisible] = useState(false);
  const [url, setUrl] = useState('');

  // With `rotate` the server is asked to replace the link, without it just to give it. An answer
  // without a link is turned into a failure, so `done` doesn't store an empty one.
  const read = async (rotate = false) => {
    const link = (await propertiesAPI.generateRegistrationLink(propertyId, rotate)).url;
    if (!link) throw new Error('The server sent no link');
    return link;
  };
  // Finds out whether a renewal went through although its answer was lost. It reads the link
  // without rotating and compares it with the one on the screen: a different link is the new one
  // and becomes the result, the same link gives false.
  const renewed = async () => {
    const link = await read();
    return link !== url && link;
  };
  const load = useAction(
    async (rotate: boolean) => {
      try {
        return await read(rotate);
      } catch (failure) {
        // If only the answer got lost, there is a new link, and the one that is shown no longer works.
        if (rotate) return afterLostAnswer(renewed)(failure);
        // Reached only when opening failed: there is no link to show, and the dialog would be left
        // with its spinner. A failed renewal returns above and keeps the dialog open.
        setVisible(false);
        throw failure;
      }
    },
    {
      // Only a renewal is confirmed first, since it puts an end to the link that people may
      // already have. Null lets the opening go ahead without a question.
      ask: (rotate) =>
        rotate
          ? {
              title: t('users.invite.regenerate'),
              message: t('users.invite.regenerateConfirm'),
              confirmText: t('users.invite.regenerate'),
              destructive: true,
            }
          : null,
      success: (_, rotate) => (rotate ? t('users.invite.regenerateDone') : null),
      failure: t('users.invite.generateError'),
      done: setUrl,
    },
  );
  // The old link is cleared first, so it can't be seen while the new request runs.
  const open = () => {
    setUrl('');
    setVisible(true);
    void load.run(false);
  };

  // The code and the link are hidden while the action is busy, even if `url` is filled: during a
  // renewal nobody should scan or share a link that is about to expire.
  const dialog = (
    <CardDialog
      visible={visible}
      onClose={() => setVisible(false)}
      title={t('users.invite.modalTitle')}
      contentContainerStyle={styles.content}
    >
      <Text style={styles.text}>{t('users.invite.modalText')}</Text>
      <View style={styles.code}>
        {url && !load.busy ? (
          <QRCode value={url} size={220} color={COLORS.textInverse} backgroundColor={COLORS.white} />
        ) : (
          <ActivityIndicator size="large" color={COLORS.textInverse} />
        )}
      </View>
      {!!url && !load.busy && (
        <>
          <Text style={styles.link} numberOfLines={2} selectable>
            {url}
          </Text>
          <Button
            title={t('users.invite.shareLink')}
            icon="share-2"
            fullWidth
            onPress={() => shareText(t('users.invite.shareMessage', { url }), url)}
          />
          <Button title={t('users.invite.regenerate')} variant="text" onPress={() => load.run(true)} />
        </>
      )}
      <Button title={t('common.close')} variant="outline" fullWidth onPress={() => setVisible(false)} />
    </CardDialog>
  );
  // The caller has to render `dialog` for `open` to have a visible effect.
  return { open, dialog };
}

const styles = StyleSheet.create({
  content: { alignItems: 'center' },
  text: { ...TEXTS.quiet, textAlign: 'center' },
  code: {
    width: 252,
    height: 252,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.lg,
    backgroundColor: COLORS.white,
  },
  link: { ...TEXTS.small, textAlign: 'center' },
});
