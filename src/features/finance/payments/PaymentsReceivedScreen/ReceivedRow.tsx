/*
 * Draws one received proof as a card with its picture, owner, unit, status and time of sending. It
 * keeps no state: a press hands the whole proof to onOpen, and the parent decides what opens.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PaymentProof } from '@/api/comprobantes';
import { SPACING } from '@/config/theme';
import { formatMoment } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { IconLine } from '@/kit/IconLine';
import { getStatusBadge } from '@/kit/values/status';
import { ProofPicture } from '../ProofPicture';
import { ownerName, unitLabel } from './proof';

interface Props {
  proof: PaymentProof;
  onOpen: (proof: PaymentProof) => void;
}

/**
 * With memo, a render of the parent alone does not redraw the row while both props stay the same.
 * The parent passes a state setter as onOpen, which React keeps stable; an inline function there
 * would undo this.
 */
export const ReceivedRow = memo(function ReceivedRow({ proof, onOpen }: Props) {
  const { t } = useTranslation('adminOps');
  // Its text goes into the spoken label as well, beside owner and unit.
  const badge = getStatusBadge('payment', proof.status);
  const [owner, unit] = [ownerName(proof), unitLabel(proof)];
  return (
    <Card
      variant="interactive"
      gap={SPACING.md}
      onPress={() => onOpen(proof)}
      accessibilityLabel={t('payments.openRowA11y', { owner, unit, status: badge.text })}
      style={styles.row}
    >
      <ProofPicture proof={proof} />
      <View style={styles.texts}>
        <CardHead title={owner} subtitle={unit} lines={1}>
          <Badge {...badge} size="small" />
        </CardHead>
        <IconLine icon="clock">{formatMoment(proof.submittedAt, 'numeric')}</IconLine>
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
});
