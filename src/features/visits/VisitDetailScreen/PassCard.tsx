/*
 * Draws a visit's QR code with the building, the visitor, the date, the unit and the address, and
 * shares that drawing as an image. The View around QrShareCard carries the ref that shareQrImage
 * receives, so whatever is put inside this View becomes part of the shared picture, while the info
 * text and the button stay out of it.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { Property } from '@/api/records';
import type { Visit } from '@/api/visits';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDateTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { QrShareCard } from '@/kit/codes/QrShareCard';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { generateVisitMessage, shareQrImage } from '@/kit/values/share';
import { formatUnit } from '@/kit/values/units';

interface Props {
  visit: Visit;
  unit: string;
  building?: Property;
  /**
   * Governs the button alone: the code itself is drawn either way.
   */
  mayShare: boolean;
}

/** The visit's pass. What is shared is the picture of this card, with an invitation. */
export function PassCard({ visit, unit, building, mayShare }: Props) {
  const { t } = useTranslation('security');
  // Needs collapsable={false} on its View: Android may otherwise drop a View that only groups
  // others from the native tree, and there would be nothing to take a picture of.
  const card = useRef<ViewInstance>(null);
  const { visitors } = visit;
  // Missing parts are dropped before joining: a street without a city gives just the street, with
  // no comma after it, and no building at all gives an empty string.
  const address = [building?.address, building?.city].filter(Boolean).join(', ');
  const share = useAction(() =>
    shareQrImage(card, {
      dialogTitle: t('visitDetail.shareQrDialog'),
      message: generateVisitMessage(
        visit,
        building?.name,
        formatUnit(visit.unitId, 'long', 'es'),
        building?.settings?.brokerLocation,
      ),
    }),
  );

  return (
    <Card gap={SPACING.lg}>
      <Heading style={styles.title}>{t('visitDetail.qrCode')}</Heading>
      <View ref={card} collapsable={false}>
        <QrShareCard
          qrValue={visit.qrToken}
          propertyName={building?.name}
          title={visitors.length > 1 ? t('visitDetail.qrShareVisitor') : (visitors[0]?.name ?? '')}
          lines={[formatDateTime(visit.expectedDate), unit, address]}
          hint={t('visitDetail.qrShareHint')}
        />
      </View>
      <Text style={styles.info}>{t('visitDetail.qrInfo')}</Text>
      {mayShare && (
        <Button
          title={t('visitDetail.shareQrButton')}
          icon="share-2"
          fullWidth
          loading={share.busy}
          onPress={share.run}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  title: { textAlign: 'center' },
  info: { ...TEXTS.small, textAlign: 'center' },
});
