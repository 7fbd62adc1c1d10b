import { StyleSheet, Text } from 'react-native';
import { mailAPI } from '../../../../api/mail';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { useAction } from '../../../../kit/useAction';
import { openPage } from '../../../../platform/openPage';

interface Props {
  /** The permission was given before and has lapsed. */
  again?: boolean;
  onChangeCredentials: () => void;
}

/** Leads to the provider's page that asks for the permission. */
export function ConnectCard({ again = false, onChangeCredentials }: Props) {
  const { t } = useTranslation('adminOps');
  const group = again ? 'mail.reconnect' : 'mail.connect';
  const connect = useAction(async () => openPage((await mailAPI.connect()).authUrl), {
    failure: t('mail.connectStartError'),
  });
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
  text: { ...TYPOGRAPHY.body, color: COLORS.textSecondary },
});
