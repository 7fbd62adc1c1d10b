import { StyleSheet, View } from 'react-native';
import type { PaymentProof } from '../../../../api/comprobantes';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Badge } from '../../../../kit/Badge';
import { Card } from '../../../../kit/Card';
import { CardHead } from '../../../../kit/CardHead';
import { IconLine } from '../../../../kit/IconLine';
import { getStatusBadge } from '../../../../kit/status';
import { ownerName, sentAt, unitLabel } from './proof';
import { ProofPicture } from '../ProofPicture';

export function ReceivedRow({ proof, onPress }: { proof: PaymentProof; onPress: () => void }) {
  const { t } = useTranslation('adminOps');
  const badge = getStatusBadge('payment', proof.status);
  const [owner, unit] = [ownerName(proof), unitLabel(proof)];
  return (
    <Card
      variant="interactive"
      gap={SPACING.md}
      onPress={onPress}
      accessibilityLabel={t('payments.openRowA11y', { owner, unit, status: badge.text })}
      style={styles.row}
    >
      <ProofPicture proof={proof} />
      <View style={styles.texts}>
        <CardHead title={owner} subtitle={unit} lines={1}>
          <Badge {...badge} size="small" />
        </CardHead>
        <IconLine icon="clock">{sentAt(proof)}</IconLine>
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', padding: SPACING.md },
  texts: { flex: 1, gap: SPACING.xs },
});
