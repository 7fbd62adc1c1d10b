/*
 * Draws the code as a QR code with an explanation below. Screen readers get the panel as one
 * image, named by the title.
 */
import { StyleSheet, Text, View } from 'react-native';
import QRCode from 'react-native-qrcode-svg';
import { RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';

/** What is shown at the front desk to get the parcel. */
export function PickupCode({ code }: { code: string }) {
  const { t } = useTranslation('packages');
  return (
    <Card gap={SPACING.lg} style={styles.card}>
      <Heading>{t('detail.qrTitle')}</Heading>
      <View accessible role="img" aria-label={t('detail.qrTitle')} style={styles.panel}>
        <QRCode value={code} size={180} color="#000000" backgroundColor="#FFFFFF" />
      </View>
      <Text style={styles.info}>{t('detail.qrInfo')}</Text>
    </Card>
  );
}

/**
 * The panel has the same fixed white as the background of the QR code, so its padding widens the
 * light margin that scanners need around it.
 */
const styles = StyleSheet.create({
  card: { alignItems: 'center' },
  panel: { padding: 16, borderRadius: RADIUS.lg, backgroundColor: '#FFFFFF' },
  info: { ...TEXTS.small, textAlign: 'center' },
});
