/*
 * Draws one proof as a card whose body opens the file and whose bin asks the parent to remove it.
 * The status decides what else appears: the bin only for ENVIADO, and the date of confirmation
 * only for REFLEJADO with a review date. The badge and the note are worked out once, then used
 * both for the visible lines and for the screen reader's hint.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import type { PaymentProof } from '@/api/comprobantes';
import { SPACING } from '@/config/theme';
import { capital, formatDate, formatDateTime, formatPeriod } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { scanOf } from '@/kit/files/file';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { IconLine } from '@/kit/IconLine';
import { RemoveButton } from '@/kit/RemoveButton';
import { spokenHint } from '@/kit/spokenHint';
import { getStatusBadge } from '@/kit/values/status';
import { ProofPicture } from '../ProofPicture';

interface Props {
  proof: PaymentProof;
  /**
   * True while this proof's removal is running; the bin is disabled meanwhile.
   */
  removing: boolean;
  onRemove: () => void;
}

/** A proof that the owner has sent, with its status and the administration's note. */
export function ProofRow({ proof, removing, onRemove }: Props) {
  const { t } = useTranslation('owner');
  const { open, viewer } = useFileViewer();
  const { fileUrl, fileType, status, submittedAt, reviewedAt, adminNote } = proof;
  const period = formatPeriod(proof.period);
  // May be empty when there is no usable file; a press on the row then does nothing.
  const scan = scanOf(fileUrl, fileType, 'comprobante');
  // Also narrows the card's right padding, which is wanted only beside the bin.
  const isWaiting = status === 'ENVIADO';
  const badge = getStatusBadge('payment', status);
  // A note of nothing but spaces becomes false, and its line and its part of the hint are left
  // out. The !! matters: an empty string would be rendered as bare text inside a View, which React
  // Native does not allow.
  const note = !!adminNote?.trim() && t('paymentNotices.adminNote', { note: adminNote.trim() });
  // The hint joins what there is: with a note it reads "En revisión. Nota de la administración:
  // ...", without one it is the status alone.
  return (
    <Card variant="elevated" noPadding style={[styles.card, isWaiting && styles.besideBin]}>
      <Pressable
        role="button"
        aria-label={t('paymentNotices.openProofA11y', { period })}
        {...spokenHint([badge.text, note].filter(Boolean).join('. '))}
        onPress={() => scan && void open(scan.file, { isPicture: !scan.isPdf })}
        style={({ pressed }) => [styles.content, pressed && styles.pressed]}
      >
        <ProofPicture proof={proof} />
        <View style={styles.texts}>
          <CardHead title={capital(period)}>
            <Badge {...badge} size="small" />
          </CardHead>
          <IconLine icon="clock">
            {formatDateTime(submittedAt, {
              day: 'numeric',
              month: 'short',
              year: 'numeric',
              hour: '2-digit',
              minute: '2-digit',
            })}
          </IconLine>
          {status === 'REFLEJADO' && !!reviewedAt && (
            <IconLine icon="circle-check" tone="success">
              {t('paymentNotices.confirmedOn', { date: formatDate(reviewedAt) })}
            </IconLine>
          )}
          {note && (
            <IconLine icon="message-square" tone="warning">
              {note}
            </IconLine>
          )}
        </View>
      </Pressable>
      {isWaiting && (
        <RemoveButton
          accessibilityLabel={t('paymentNotices.deleteA11y', { period })}
          disabled={removing}
          onPress={onRemove}
          style={styles.bin}
        />
      )}
      {viewer}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center' },
  besideBin: { paddingRight: SPACING.xs },
  content: { flex: 1, flexDirection: 'row', gap: SPACING.md, padding: SPACING.md },
  pressed: { opacity: 0.6 },
  texts: { flex: 1, gap: SPACING.xs },
  bin: { marginLeft: -SPACING.md }, // its touch area reaches into the padding beside it
});
