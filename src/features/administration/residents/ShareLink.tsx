/*
 * Shows a link in a selectable box with one button that hands over to WhatsApp and one that copies
 * it. After a successful copy, the second button confirms this for a moment through its text and
 * icon. Sending and reporting a failed copy are left to the parent's callbacks.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { lineLimit } from '@/kit/layout/letters';
import { copyToClipboard } from '@/kit/values/share';

interface Props {
  link: string;
  /** On the button that opens WhatsApp. */
  title: string;
  /**
   * The result is ignored, so a callback that returns a promise has to handle its own failures.
   */
  onWhatsApp: () => unknown;
  /** If the clipboard can't be used. The link's text can be selected. */
  onNotCopied: () => void;
}

/** A link, to be sent by WhatsApp or copied. */
export function ShareLink({ link, title, onWhatsApp, onNotCopied }: Props) {
  const { t } = useTranslation('owner');
  const [copied, setCopied] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  // Stops a pending reset when the component goes away, so that the timer doesn't set state after
  // unmounting.
  useEffect(() => () => clearTimeout(timer.current), []);

  const copy = async () => {
    // On failure the button keeps its label, so a copy that didn't happen is not confirmed.
    if (!(await copyToClipboard(link))) return onNotCopied();
    // Restarts the confirmation on a repeated copy. With presses at 0 and 1000 ms, the first timer
    // would otherwise end it at 1800 ms, just 800 ms after the second press; now it lasts until
    // 2800 ms.
    clearTimeout(timer.current);
    setCopied(true);
    timer.current = setTimeout(() => setCopied(false), 1800);
  };
  return (
    <>
      <View style={styles.box}>
        <Text selectable numberOfLines={lineLimit(2)} style={styles.link}>
          {link}
        </Text>
      </View>
      <Button title={title} icon="message-circle" fullWidth onPress={() => void onWhatsApp()} />
      <Button
        title={t(copied ? 'createResident.copied' : 'createResident.copyLink')}
        variant="outline"
        icon={copied ? 'check' : 'copy'}
        fullWidth
        onPress={() => void copy()}
      />
    </>
  );
}

const styles = StyleSheet.create({
  box: { alignSelf: 'stretch', padding: SPACING.md, borderRadius: RADIUS.md, backgroundColor: COLORS.background },
  link: { ...TYPOGRAPHY.bodySm, color: COLORS.textAccent },
});
