/*
 * Explains a suspension and offers to end it. The notice and the button are always there, while
 * the heading and the list of reasons depend on the reports. The card does no work of its own: the
 * press and both button states belong to the parent.
 */
import { StyleSheet, Text } from 'react-native';
import type { ServiceListing } from '@/api/serviceCatalog';
import { COLORS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Notice } from '@/kit/Notice';
import { SectionTitle } from '@/kit/SectionHead';

interface Props {
  /**
   * May be missing or empty, and then the heading goes too. A report without a reason shows as a
   * dash, so it is still seen.
   */
  reports?: ServiceListing['reports'];
  busy: boolean;
  /**
   * Separate from `busy` because the parent also sets it while the service is being deleted, when
   * this button must not look as if it were loading.
   */
  disabled: boolean;
  onReactivate: () => void;
}

/** Why neighbours don't see a service, for those who may reactivate it. */
export function SuspensionCard({ reports = [], busy, disabled, onReactivate }: Props) {
  const { t } = useTranslation('services');
  return (
    <Card gap={12}>
      <Notice tone="warning" text={t('detail.suspendedNote')} />
      {reports.length > 0 && <SectionTitle title={t('detail.reportsTitle')} />}
      {reports.map(({ reason }, at) => (
        <Text key={at} style={styles.reason}>
          • {reason || '—'}
        </Text>
      ))}
      <Button
        title={t('detail.reactivate')}
        icon="check"
        fullWidth
        loading={busy}
        disabled={disabled}
        onPress={onReactivate}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ reason: { ...TYPOGRAPHY.bodySm, color: COLORS.text } });
