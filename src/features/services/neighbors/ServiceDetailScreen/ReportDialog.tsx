import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text } from 'react-native';
import { serviceCatalogAPI } from '../../../../api/serviceCatalog';
import { COLORS, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { ButtonRow } from '../../../../kit/ButtonRow';
import { Input } from '../../../../kit/Input';
import { CardDialog } from '../../../../kit/Sheet';
import { useForm } from '../../../../kit/useForm';

/** Takes a service out of sight until the administration has looked at it. */
export function ReportDialog({ id, onClose }: { id: string; onClose: () => void }) {
  const { t } = useTranslation('services');
  const navigation = useNavigation();
  const { field, busy, submit } = useForm(
    { reason: '' },
    {
      send: ({ reason }) => serviceCatalogAPI.report(id, reason.trim() || undefined),
      failure: t('detail.reportFailed'),
      success: t('detail.reportSent'),
      leave: false,
      whenInFront: () => navigation.goBack(),
    },
  );
  return (
    <CardDialog
      visible
      title={t('detail.reportTitle')}
      busy={busy}
      onClose={onClose}
      footer={
        <ButtonRow
          buttons={[
            { title: t('detail.cancel'), variant: 'outline', disabled: busy, onPress: onClose },
            { title: t('detail.reportSubmit'), variant: 'danger', loading: busy, onPress: submit },
          ]}
        />
      }
    >
      <Text style={styles.message}>{t('detail.reportMessage')}</Text>
      <Input
        {...field('reason')}
        label={t('detail.reportReasonLabel')}
        placeholder={t('detail.reportReasonHint')}
        multiline
        maxLength={300}
        autoCapitalize="sentences"
      />
    </CardDialog>
  );
}

const styles = StyleSheet.create({ message: { ...TYPOGRAPHY.body, color: COLORS.textSecondary } });
