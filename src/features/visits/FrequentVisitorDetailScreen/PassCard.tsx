/*
 * Draws the card that holds a visitor's QR code, or a line of text in its place while there is no
 * picture. The caller's ref lands on the inner View around QrShareCard, so what gets shared is
 * that part alone, without the heading and badge above it. Whether the visitor is active decides
 * the badge and the dimming, and the access type decides which lines stand under the name.
 */
import type { Ref } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { FrequentVisitor } from '@/api/frequentVisitors';
import { recordOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { QrShareCard } from '@/kit/codes/QrShareCard';
import { Heading } from '@/kit/Heading';
import { useAuth } from '@/session/session';
import { shortDay } from '../frequentVisitor';
import { compactSchedule } from '../schedule';

interface Props {
  /**
   * An inactive visitor's code stays on the card, but it is dimmed and hidden from screen readers.
   */
  visitor: FrequentVisitor;
  /** Empty while the server has not sent it. */
  picture: string;
  /** The part of the card that is shared as a picture. */
  ref: Ref<ViewInstance>;
}

/**
 * The ref'd View needs collapsable={false}: Android otherwise flattens a View that only does
 * layout, and the ref would have no native view to capture. The dimming sits on the View outside
 * it.
 */
export function PassCard({ visitor, picture, ref }: Props) {
  const { t } = useTranslation('owner');
  const { user } = useAuth();
  // A PERMANENT pass gets one fixed line; another access type gets the lines that compactSchedule
  // makes of its schedule. Without validUntil, the last entry of lines is just that falsy value.
  const { name, isActive, accessType, schedule, validUntil } = visitor;
  return (
    <Card variant="elevated" gap={SPACING.lg}>
      <View style={styles.head}>
        <Heading style={styles.title}>{t('freqVisitorDetail.qrTitle')}</Heading>
        <Badge
          variant={isActive ? 'success' : 'neutral'}
          text={t(isActive ? 'freqVisitorDetail.activeBadge' : 'freqVisitorDetail.inactiveBadge')}
        />
      </View>
      {picture ? (
        <View style={!isActive && styles.off} aria-hidden={!isActive}>
          <View ref={ref} collapsable={false}>
            <QrShareCard
              qrImageUri={picture}
              propertyName={recordOf(user?.propertyId)?.name}
              title={name}
              lines={[
                t('freqVisitorDetail.qrCardType'),
                ...(accessType === 'PERMANENT'
                  ? [t('freqVisitorDetail.qrCardPermanent')]
                  : compactSchedule(schedule, shortDay)),
                validUntil && t('freqVisitorDetail.qrCardValidUntil', { date: formatDate(validUntil) }),
              ]}
              hint={t('freqVisitorDetail.qrInstructions')}
            />
          </View>
        </View>
      ) : (
        <Text style={styles.missing}>{t('freqVisitorDetail.qrUnavailable')}</Text>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: SPACING.md },
  title: { flexShrink: 1 },
  off: { opacity: 0.3 },
  missing: { ...TEXTS.quiet, textAlign: 'center', paddingVertical: SPACING.xl },
});
