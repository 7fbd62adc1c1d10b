/*
 * Shows a list of code and value pairs as rows inside a card that folds. The open state lives here
 * and starts as closed, so leaving the screen forgets it; the rows come ready as text from the
 * caller.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';

/** A device's data points as the cloud has them, for the operator. */
export function TechnicalDetails({ rows }: { rows: [code: string, value: string][] }) {
  const { t } = useTranslation('smarthome');
  const [open, setOpen] = useState(false);
  return (
    <Card gap={SPACING.md}>
      <Collapsible title={t('control.technicalDetails')} open={open} onChange={setOpen}>
        {rows.map(([code, value]) => (
          <View key={code} style={styles.row}>
            <Text style={styles.code}>{code}</Text>
            <Text style={styles.value}>{value}</Text>
          </View>
        ))}
      </Collapsible>
    </Card>
  );
}

/**
 * Wrapping lets a long value drop below its code on a narrow screen. The row key is the code, so
 * codes must not repeat.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: SPACING.md },
  code: { fontFamily: 'monospace', fontSize: 13, color: COLORS.textSecondary },
  value: { ...TYPOGRAPHY.bodySm, color: COLORS.text },
});
