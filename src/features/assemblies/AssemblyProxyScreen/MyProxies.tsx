/*
 * Lists the given proxies as cards with unit, status, delegate and type, and lets those still
 * pending be revoked. One action serves all the cards: a card's button passes its proxy to it, the
 * action asks for confirmation and calls the API, and onRevoked then lets the owner of the data
 * load it again. The list itself keeps no copy of the proxies.
 */
import { StyleSheet, Text, View } from 'react-native';
import { assemblyAPI, type Proxy } from '@/api/assembly';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import { useAction } from '@/kit/forms/useAction';
import { Heading } from '@/kit/Heading';
import { getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { delegateNameOf, wordFor } from '../assembly';

interface Props {
  assemblyId: string;
  proxies: readonly Proxy[];
  /**
   * Runs once a proxy has been revoked. The cards come from props, so a revoked one changes only
   * when the caller passes new proxies.
   */
  onRevoked: () => unknown;
}

/** The proxies that this person has given for an assembly. */
export function MyProxies({ assemblyId, proxies, onRevoked }: Props) {
  const { t } = useTranslation('assemblies');
  const revoke = useAction(({ _id }: Proxy) => assemblyAPI.revokeProxy(assemblyId, _id), {
    // Busy is kept per proxy id, so that only the button of the card being revoked shows as
    // loading.
    busyKey: ({ _id }) => _id,
    ask: () => ({
      title: t('proxy.confirmRevoke'),
      message: t('proxy.revokeConfirmMsg'),
      confirmText: t('proxy.revoke'),
      destructive: true,
    }),
    repeatable: true,
    // Names the unit concerned, as several cards may offer the same action.
    about: ({ grantorUnitId }) => formatUnit(grantorUnitId),
    success: t('proxy.revokedToast'),
    failure: t('proxy.revokeError'),
    done: onRevoked,
  });
  // Without proxies the heading goes too. This comes after the hooks, which have to run on each
  // render.
  if (!proxies.length) return null;
  return (
    <View style={styles.list}>
      <Heading>{t('proxy.myProxies')}</Heading>
      {proxies.map((proxy) => {
        const { _id, type, status, grantorUnitId, documentUrl } = proxy;
        // May turn out empty: the card then takes a general title, and the button's label is left
        // without the unit and its separator.
        const unit = formatUnit(grantorUnitId);
        // The text key for a delegate whose name isn't known; it depends on whether that is a
        // neighbour or somebody from outside.
        const nobody = type === 'INTERNAL' ? 'proxy.delegateInternalFallback' : 'proxy.delegateExternalFallback';
        // Only PENDING gets the revoke button; with any other status the card just informs.
        return (
          <Card key={_id} gap={SPACING.md}>
            <CardHead title={unit || t('proxy.unitFallback')} lines={2}>
              <Badge {...getStatusBadge('proxy', status)} size="small" />
            </CardHead>
            <View>
              <Text style={styles.label}>{t('proxy.delegateLabel')}</Text>
              <Text style={styles.name}>{delegateNameOf(proxy) || t(nobody)}</Text>
            </View>
            <View style={styles.badges}>
              <Badge text={wordFor('proxyType', type)} size="small" />
              {!!documentUrl && <Badge variant="info" text={t('proxy.letterAttached')} size="small" />}
            </View>
            {status === 'PENDING' && (
              <Button
                title={t('proxy.revoke')}
                accessibilityLabel={[t('proxy.revoke'), unit].filter(Boolean).join(' · ')}
                variant="danger"
                size="small"
                loading={revoke.isBusy(_id)}
                onPress={() => revoke.run(proxy)}
              />
            )}
          </Card>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: SPACING.md },
  label: TEXTS.small,
  name: TEXTS.plain,
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
});
