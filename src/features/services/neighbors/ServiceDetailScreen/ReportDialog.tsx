/*
 * Asks a neighbour for an optional reason and reports the service. The dialog's form sends through
 * `report`, which can tell after a lost response whether the report arrived. Success leads back
 * from the service's page, since a reported service is no longer shown to this neighbour.
 */
import { useNavigation } from '@react-navigation/native';
import { StyleSheet, Text } from 'react-native';
import { serviceCatalogAPI, type ServiceListing } from '@/api/serviceCatalog';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { FormDialog } from '@/kit/forms/FormDialog';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useForm } from '@/kit/forms/useForm';
import { toAsyncDataError } from '@/kit/loading/asyncDataError';

/** After a lost response, the service was reported if the server no longer shows it to this neighbour. */
const report = (id: string, reason?: string) => {
  // Only a `notFound` failure counts as hidden. If the service can still be read, or the look
  // itself fails in another way, such as a broken connection, the answer is false and the report
  // isn't taken as done.
  const isHidden = () =>
    serviceCatalogAPI.get(id).then(
      () => false,
      (failure) => toAsyncDataError(failure).kind === 'notFound',
    );
  return serviceCatalogAPI.report(id, reason).catch(afterLostAnswer(isHidden));
};

/** Reports a service, which hides it from neighbours until the administration has looked at it. */
export function ReportDialog({ listing, onClose }: { listing: ServiceListing; onClose: () => void }) {
  const { t } = useTranslation('services');
  const navigation = useNavigation();
  const form = useForm(
    { reason: '' },
    {
      // The reason may be left out: one of three spaces trims to an empty string and is sent as
      // undefined.
      send: ({ reason }) => report(listing._id, reason.trim() || undefined),
      about: () => listing.name,
      failure: t('detail.reportFailed'),
      success: t('detail.reportSent'),
      leave: false,
      // Leaves the detail page underneath, not just the dialog.
      whenInFront: () => navigation.goBack(),
    },
  );
  return (
    <FormDialog
      form={form}
      title={t('detail.reportTitle')}
      submit={t('detail.reportSubmit')}
      cancel={t('detail.cancel')}
      danger
      onClose={onClose}
    >
      <Text style={styles.message}>{t('detail.reportMessage')}</Text>
      <Input
        {...form.field('reason')}
        label={t('detail.reportReasonLabel')}
        placeholder={t('detail.reportReasonHint')}
        multiline
        maxLength={300}
        autoCapitalize="sentences"
      />
    </FormDialog>
  );
}

const styles = StyleSheet.create({ message: TEXTS.quiet });
