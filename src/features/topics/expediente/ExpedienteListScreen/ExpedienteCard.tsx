/*
 * Draws one measure as a card that can be pressed, with its type, status, title and time left for
 * a defence. The unit and a fine's amount appear only where they apply. The card keeps no state
 * and hands the whole measure back through `onPress`, so one handler can serve a whole list.
 */
import { memo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Expediente } from '@/api/expediente';
import { SPACING, TEXTS } from '@/config/theme';
import { formatCurrency } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Chevron } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { formatUnit } from '@/kit/values/units';
import { expedienteStatusBadge, expedienteTypeColor } from '../labels';
import { TimeToRespond } from '../TimeToRespond';

interface Props {
  expediente: Expediente;
  /** For people who see measures of several units. */
  showsUnit: boolean;
  /**
   * Should keep its identity between renders, or `memo` below has no effect.
   */
  onPress: (expediente: Expediente) => void;
}

/**
 * With `memo`, a card renders again only when one of its three props changes, or the context it
 * reads. That spares the others while somebody types in the list's search field.
 */
export const ExpedienteCard = memo(function ExpedienteCard({ expediente, showsUnit, onPress }: Props) {
  const { t } = useTranslation('expediente');
  const { type, title, amount } = expediente;
  const status = expedienteStatusBadge(expediente.status, t);
  // A type without a translation shows as its code.
  const typeText = t(`type.${type}`, { defaultValue: type });
  // The empty string drops the unit from the spoken label as well as from the visible lines, since
  // both test it for being truthy.
  const unit = showsUnit ? formatUnit(expediente.unitId) : '';
  return (
    <Card
      variant="interactive"
      gap={SPACING.sm}
      onPress={() => onPress(expediente)}
      accessibilityLabel={[typeText, status.text, title, unit].filter(Boolean).join(', ')}
    >
      <View style={styles.badges}>
        <Badge text={typeText} color={expedienteTypeColor(type)} size="small" />
        <Badge {...status} size="small" />
      </View>
      <View style={styles.body}>
        <View style={styles.details}>
          <Text numberOfLines={lineLimit(2)} style={styles.title}>
            {title}
          </Text>
          {!!unit && <Text style={styles.detail}>{t('list.unit', { name: unit })}</Text>}
          {type === 'MULTA' && !!amount && (
            <Text style={styles.detail}>{t('list.amount', { amount: formatCurrency(amount) })}</Text>
          )}
          <TimeToRespond expediente={expediente} words="list" />
        </View>
        <Chevron />
      </View>
    </Card>
  );
});

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  title: TEXTS.strong,
  detail: TEXTS.small,
  body: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  details: { flex: 1, gap: SPACING.xs },
});
