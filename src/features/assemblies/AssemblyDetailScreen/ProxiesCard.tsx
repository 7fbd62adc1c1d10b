/*
 * Sums up the proxies for managers and leads to the screen where they are decided. The count is
 * derived from the list at each render, so it follows a reload without state of its own.
 */
import { StyleSheet, Text } from 'react-native';
import type { Proxy } from '@/api/assembly';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';

/** For managers: how many proxies wait for their decision. */
export function ProxiesCard({ proxies, onReview }: { proxies: readonly Proxy[]; onReview: () => void }) {
  const { t } = useTranslation('assemblies');
  // With two PENDING and one decided proxy this is 2 and a badge is shown; 0 is falsy and gives
  // the plain text instead. The button stays in both cases.
  const pending = proxies.filter(({ status }) => status === 'PENDING').length;
  return (
    <Card title={t('detail.proxies')}>
      {pending ? (
        <Badge variant="warning" text={t('detail.proxiesPending', { count: pending })} />
      ) : (
        <Text style={styles.text}>{t('detail.proxiesNonePending')}</Text>
      )}
      <Button title={t('detail.reviewProxies')} variant="outline" fullWidth onPress={onReview} />
    </Card>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
