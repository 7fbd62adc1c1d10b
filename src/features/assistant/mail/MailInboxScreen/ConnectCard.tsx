/*
 * Explains in a card why the mailbox can't be read yet and offers a button that starts the
 * connection. The same card serves a first connection and a renewed one, which differ in texts,
 * icon and border. It keeps no state: the busy sign and the action come from the connect prop.
 */
import { StyleSheet, Text } from 'react-native';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import type { Mailbox } from './useMailbox';

interface Props {
  /** The permission was given before and has lapsed. */
  again?: boolean;
  /**
   * Its busy state drives the button's loading sign, and its run is the press handler.
   */
  connect: Mailbox['connect'];
  onChangeCredentials: () => void;
}

/** Opens the mail provider's page, where the administration allows the app to read the mailbox. */
export function ConnectCard({ again = false, connect, onChangeCredentials }: Props) {
  const { t } = useTranslation('adminOps');
  // Chooses the set of texts: with again, the title's key becomes "mail.reconnect.title",
  // otherwise "mail.connect.title". Both groups therefore need a title, a body and a button.
  const group = again ? 'mail.reconnect' : 'mail.connect';
  return (
    <Card title={t(`${group}.title`)} gap={SPACING.lg} variant="outlined" style={again && styles.lapsed}>
      <Text style={styles.text}>{t(`${group}.body`)}</Text>
      <Button
        title={t(`${group}.button`)}
        icon={again ? 'refresh-cw' : 'mail'}
        fullWidth
        loading={connect.busy}
        onPress={connect.run}
      />
      {!again && <Button title={t('mail.changeCredentials')} variant="text" onPress={onChangeCredentials} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  lapsed: { borderColor: COLORS.warning },
  text: TEXTS.quiet,
});
