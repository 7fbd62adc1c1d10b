/*
 * Shows a picked file as a card with two ways on: send it or choose another. A PDF appears as an
 * icon with its name, and a file of another kind is drawn as a picture from its uri. The card
 * keeps no state of its own: the parent owns the file and says through sending that an upload is
 * running. Meanwhile the button for another choice is disabled and the send button shows as
 * loading.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { ProofFile } from '@/api/multipart';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { formatPeriod } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { WidePicture } from '@/kit/files/WidePicture';
import { Icon } from '@/kit/Icon';
import { bringIntoSight } from '@/kit/layout/scrolling';
import { OwnUnit } from '@/kit/OwnUnit';

/**
 * The name is for display only: a PDF with a missing or empty one gets a general text instead.
 */
export interface Chosen extends ProofFile {
  name?: string;
}

interface Props {
  proof: Chosen;
  /**
   * Without it, the title is one that names no month.
   */
  period?: string;
  sending: boolean;
  onSend: () => void;
  /**
   * Gives the file up unsent; the parent then has to stop rendering this card.
   */
  onDrop: () => void;
}

/** Shows the chosen file once more before it is sent. */
export function ChosenProof({ proof, period, sending, onSend, onDrop }: Props) {
  const { t } = useTranslation('owner');
  return (
    // The button that sends lies below the picture: unseen, some would take the proof for sent.
    <View ref={bringIntoSight}>
      <Card
        title={
          period
            ? t('paymentNotices.confirmTitle', { period: formatPeriod(period) })
            : t('paymentNotices.confirmTitleNoPeriod')
        }
      >
        <OwnUnit ifSeveral />
        <Text style={styles.hint}>{t('paymentNotices.confirmHint')}</Text>
        {proof.fileType === 'pdf' ? (
          <View style={styles.document}>
            <Icon name="file-text" size={28} color={COLORS.accent} />
            <Text numberOfLines={2} style={styles.name}>
              {proof.name || t('paymentNotices.pdfSelected')}
            </Text>
          </View>
        ) : (
          <WidePicture url={proof.uri} label={t('paymentNotices.previewA11y')} height={280} whole opens={false} />
        )}
        <ButtonRow
          buttons={[
            { title: t('paymentNotices.chooseAnother'), variant: 'outline', disabled: sending, onPress: onDrop },
            { title: t('paymentNotices.send'), loading: sending, onPress: onSend },
          ]}
        />
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  hint: TEXTS.small,
  document: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.surfaceLight,
  },
  name: { ...TEXTS.plain, flex: 1 },
});
