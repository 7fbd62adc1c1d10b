/*
 * Renders the head of a measure: badges for type and status, title, key facts, text and
 * attachment. It holds no state and reads everything from the record passed in, so it follows
 * whatever `settle` puts in place.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Expediente } from '@/api/expediente';
import { fullNameOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { formatCurrency, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { formatUnit } from '@/kit/values/units';
import { expedienteStatusBadge, expedienteTypeColor } from '../labels';
import { FileLink } from './FileLink';

/** The top of a measure's page: what was issued, to whom and by whom. */
export function Summary({ expediente }: { expediente: Expediente }) {
  const { t } = useTranslation('expediente');
  // A type without a translation is shown as its raw value through `defaultValue`, so an
  // unfamiliar type still gets a readable badge.
  const { type, status, title, body, amount, descargoDeadline, fileUrl } = expediente;
  // The unit, the issuer, the amount and the deadline may each be missing. Their lines then get a
  // falsy child instead of a label with a gap in it. The amount also depends on the type: a
  // LLAMADO with an amount of 50 shows none, nor does a MULTA with 0.
  const unit = formatUnit(expediente.unitId);
  const issuer = fullNameOf(expediente.issuedBy);
  return (
    <>
      <View style={styles.badges}>
        <Badge text={t(`type.${type}`, { defaultValue: type })} color={expedienteTypeColor(type)} />
        <Badge {...expedienteStatusBadge(status, t)} />
      </View>
      <Heading level={1}>{title}</Heading>
      <Card gap={SPACING.sm}>
        <IconLine icon="user">{unit && t('detail.unit', { name: unit })}</IconLine>
        <IconLine icon="wallet">
          {type === 'MULTA' && !!amount && t('detail.amount', { amount: formatCurrency(amount) })}
        </IconLine>
        <IconLine icon="user">{issuer && t('detail.issuedBy', { name: issuer })}</IconLine>
        <IconLine icon="clock">
          {!!descargoDeadline && t('detail.deadline', { date: formatDate(descargoDeadline) })}
        </IconLine>
      </Card>
      <Text selectable style={styles.body}>
        {body}
      </Text>
      <FileLink path={fileUrl} />
    </>
  );
}

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  body: TEXTS.plain,
});
