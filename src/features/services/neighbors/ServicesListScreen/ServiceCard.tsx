/*
 * Draws one service as a pressable card for a list: picture, name, badges, and lines that appear
 * as the service calls for them. Promotion adds a badge and a line on how long it lasts, and
 * suspension adds a warning. With huge letters the picture is dropped, which leaves the whole
 * width to the text.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ServiceListing } from '@/api/serviceCatalog';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { PictureTile } from '@/kit/files/PictureTile';
import { IconLine } from '@/kit/IconLine';
import { areHuge, lineLimit } from '@/kit/layout/letters';
import { serviceCategoryOf } from '@/kit/values/serviceCategory';

interface Props {
  listing: ServiceListing;
  /**
   * Belongs to the card as a whole; nothing inside it takes presses separately.
   */
  onPress: () => void;
}

export function ServiceCard({ listing, onPress }: Props) {
  const { t } = useTranslation('services');
  // `expiresAt` matters only for a promoted service: with a date the line says until when, without
  // one it says that there is no end. An ordinary service shows neither, even if it has a date.
  const { name, image, comment, isPromotional, expiresAt, status } = listing;
  return (
    <Card variant="interactive" onPress={onPress} gap={SPACING.md} style={styles.card}>
      {!areHuge() && <PictureTile file={image} icon="wrench" size={64} />}
      <View style={styles.texts}>
        <View style={styles.head}>
          <Text numberOfLines={lineLimit(1)} style={[styles.name, !isPromotional && styles.alone]}>
            {name}
          </Text>
          {isPromotional && <Badge size="small" variant="accent" text={t('promoted')} />}
          <Badge size="small" variant="neutral" text={serviceCategoryOf(listing)} />
        </View>
        {!!comment && (
          <Text numberOfLines={lineLimit(2)} style={styles.comment}>
            {comment}
          </Text>
        )}
        {isPromotional && (
          <IconLine icon="clock">
            {expiresAt ? t('untilDate', { date: formatDate(expiresAt) }) : t('form.expiryIndefinite')}
          </IconLine>
        )}
        {status === 'SUSPENDED' && (
          <IconLine icon="triangle-alert" tone="warning">
            {t('suspended')}
          </IconLine>
        )}
      </View>
    </Card>
  );
}

/**
 * `alone` gives the name of an ordinary service a basis of the full width, which pushes the
 * category badge onto the next line. A promoted name lacks it, so the badge that follows can share
 * its line. The `maxWidth` keeps a long name within the card.
 */
const styles = StyleSheet.create({
  card: { flexDirection: 'row' },
  texts: { flex: 1, gap: SPACING.xs },
  // The first badge stands beside the name where both fit.
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm, rowGap: SPACING.xs },
  name: { ...TEXTS.strong, flexGrow: 1, maxWidth: '100%' },
  alone: { flexBasis: '100%' },
  comment: TEXTS.small,
});
