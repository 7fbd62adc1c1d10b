import { StyleSheet, Text } from 'react-native';
import { COLORS, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Notice } from '../../../../kit/Notice';

export interface SendFailure {
  message: string;
  /** Nobody answered: another try may do. */
  isCutOff: boolean;
}

export function SendError({ failure }: { failure: SendFailure | null }) {
  const { t } = useTranslation('patrol');
  if (!failure) return null;
  return (
    <Notice tone="danger" icon={failure.isCutOff ? 'wifi-off' : 'triangle-alert'} alert text={failure.message}>
      {failure.isCutOff && <Text style={styles.hint}>{t('scan.sendErrorHint')}</Text>}
    </Notice>
  );
}

const styles = StyleSheet.create({ hint: { ...TYPOGRAPHY.bodySm, color: COLORS.textSecondary } });
