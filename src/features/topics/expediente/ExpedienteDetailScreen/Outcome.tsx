/*
 * Turns the resolution of a measure into a coloured notice with the grounds as its text, and adds
 * who decided and when if that person's name is known.
 */
import { StyleSheet, Text } from 'react-native';
import type { Expediente } from '@/api/expediente';
import { fullNameOf } from '@/api/refs';
import { TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Notice } from '@/kit/Notice';

/** The administration's decision on a resolved measure. */
export function Outcome({ expediente }: { expediente: Expediente }) {
  const { t } = useTranslation('expediente');
  const { resolution, resolutionNote, resolvedBy, resolvedAt } = expediente;
  // Accepting the defence voids the measure, hence the success tone. Any other value, a missing
  // one included, is shown as rejected, so render this for resolved measures.
  const isVoid = resolution === 'ACCEPTED';
  const name = fullNameOf(resolvedBy); // empty where the server sent only an id
  return (
    <Notice
      tone={isVoid ? 'success' : 'danger'}
      icon={isVoid ? 'check' : 'x'}
      title={t(isVoid ? 'detail.resolvedAccepted' : 'detail.resolvedRejected')}
      text={resolutionNote}
    >
      {!!name && (
        <Text style={styles.detail}>{t('detail.resolvedByLabel', { name, date: formatDate(resolvedAt) })}</Text>
      )}
    </Notice>
  );
}

const styles = StyleSheet.create({ detail: TEXTS.small });
