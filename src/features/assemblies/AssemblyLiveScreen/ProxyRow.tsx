/*
 * Shows a proxy as two sides joined by an arrow, from the person who grants the vote to the one
 * who receives it, with the status and the vote's weight below. Both sides go through Side, which
 * keeps their layout equal. The row does not check the status: the screen filters the proxies
 * before it draws them.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Proxy } from '@/api/assembly';
import { fullNameOf } from '@/api/refs';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatFixed } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { Icon } from '@/kit/Icon';
import { getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { delegateNameOf, wordFor } from '../assembly';

/** An approved proxy: whose vote it is, and who casts it. */
export function ProxyRow({ proxy }: { proxy: Proxy }) {
  const { t } = useTranslation('assemblies');
  const { type, status, grantorUserId, grantorUnitId, aliquotValue } = proxy;
  // A name that cannot be made out is replaced by a general word, so neither end of the arrow
  // stays blank. A weight of 0 is shown, and just an undefined one is left out.
  return (
    <Card gap={SPACING.md}>
      <View style={styles.row}>
        <Side name={fullNameOf(grantorUserId) || t('live.grantorFallback')} about={formatUnit(grantorUnitId)} />
        <Icon name="arrow-right" size={20} color={COLORS.accent} />
        <Side name={delegateNameOf(proxy) || t('live.delegateFallback')} about={wordFor('proxyType', type)} />
      </View>
      <View style={[styles.row, styles.foot]}>
        <Badge size="small" {...getStatusBadge('proxy', status)} />
        {aliquotValue !== undefined && <Text style={styles.about}>{`${formatFixed(aliquotValue, 2)}%`}</Text>}
      </View>
    </Card>
  );
}

/**
 * A const declared below its use works here because ProxyRow runs after the whole module has
 * loaded. Both sides take an equal share of the width, which keeps the arrow in the middle.
 */
const Side = ({ name, about }: { name: string; about: string }) => (
  <View style={styles.side}>
    <Text style={styles.name}>{name}</Text>
    {!!about && <Text style={styles.about}>{about}</Text>}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.md },
  foot: { justifyContent: 'space-between' },
  side: { flex: 1 },
  name: TEXTS.strong,
  about: TEXTS.small,
});
