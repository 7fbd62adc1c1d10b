import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text } from 'react-native';
import { serviceCatalogAPI } from '../../../../api/serviceCatalog';
import { TEXTS } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { toAsyncDataError } from '../../../../kit/asyncDataError';
import { FormButtons } from '../../../../kit/FormButtons';
import { Input } from '../../../../kit/Input';
import { afterLostAnswer } from '../../../../kit/lostAnswer';
import { CardDialog } from '../../../../kit/Sheet';
import { useForm } from '../../../../kit/useForm';

/** Neighbours no longer see a service that was reported: after a lost answer that is how we know. */
const report = (id: string, reason?: string) => {
  const isHidden = () =>
    serviceCatalogAPI.get(id).then(
      () => false,
      (failure) => toAsyncDataError(failure).kind === 'notFound',
    );
  return serviceCatalogAPI.report(id, reason).catch(afterLostAnswer(isHidden));
};

/** Takes a service out of sight until the administration has looked at it. */
export function ReportDialog({ id, onClose }: { id: string; onClose: () => void }) {
  const { t } = useTranslation('services');
  const navigation = useNavigation();
  const { field, busy, submit } = useForm(
    { reason: '' },
    {
      send: ({ reason }) => report(id, reason.trim() || undefined),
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
        <FormButtons
          title={t('detail.reportSubmit')}
          cancel={t('detail.cancel')}
          busy={busy}
          danger
          onSubmit={submit}
          onCancel={onClose}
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

const styles = StyleSheet.create({ message: TEXTS.quiet });
