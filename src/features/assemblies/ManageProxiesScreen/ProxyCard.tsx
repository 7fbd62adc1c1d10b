/*
 * Shows one proxy as a card and passes the manager's wishes on through callbacks; it sends nothing
 * itself. The proxy comes in, `useProxyWords` turns it into names, and a press goes out as
 * `onLetter` or `onReview`. The parent owns the request and tells its state by `busy`. The screen
 * uses `useProxyWords` too, so its dialogs and toasts name people just as the card does.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { Proxy } from '@/api/assembly';
import { fullNameOf } from '@/api/refs';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Card } from '@/kit/Card';
import { Divider } from '@/kit/Divider';
import { IconLine } from '@/kit/IconLine';
import { getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';
import { delegateNameOf, wordFor } from '../assembly';

/**
 * Both are also values of a proxy's `status`. The screen compares the two to find out whether a
 * decision has reached the server.
 */
export type Decision = 'APPROVED' | 'REJECTED';

/** Names the people and the unit of a proxy, also where the server has sent no names. */
export function useProxyWords() {
  // The hook returns a function, not the words, so that the screen can call it once and then name
  // whichever proxy is being handled.
  const { t } = useTranslation('assemblies');
  return (proxy: Proxy) => {
    // The key for a delegate without a name. An INTERNAL proxy with a bare user id and no
    // `delegateName` gives the empty text, so `delegateInternalFallback` is shown.
    const nobody =
      proxy.type === 'INTERNAL' ? 'manageProxies.delegateInternalFallback' : 'manageProxies.delegateExternalFallback';
    // Missing names arrive as empty texts, which `??` would let through, hence `||`. The unit has
    // no fallback: callers must cope with an empty one, as the card does by leaving its line out.
    return {
      grantor: fullNameOf(proxy.grantorUserId) || t('manageProxies.grantorFallback'),
      delegate: delegateNameOf(proxy) || t(nobody),
      unit: formatUnit(proxy.grantorUnitId),
    };
  };
}

interface Props {
  proxy: Proxy;
  /**
   * While true, approve shows that it is loading and reject is disabled. One flag covers both, as
   * they decide on the same proxy.
   */
  busy: boolean;
  /**
   * Called only from the button that is shown when `documentUrl` is set. The screen relies on that
   * when it opens the letter.
   */
  onLetter: () => void;
  onReview: (decision: Decision) => void;
}

/** One proxy, with all that is needed to decide on it. */
export function ProxyCard({ proxy, busy, onLetter, onReview }: Props) {
  const { t } = useTranslation('assemblies');
  // An aliquot of 0 is shown as "0%", since only undefined hides the line. An empty `documentUrl`
  // counts as no letter and gives the warning instead of the button.
  const { type, status, aliquotValue, unitIsUpToDate, documentUrl } = proxy;
  const { grantor, delegate, unit } = useProxyWords()(proxy);
  const isInternal = type === 'INTERNAL';
  // Cards in a list repeat the same button titles, so screen readers also get the grantor:
  // "Aprobar · Lourdes Ábrego". The tests find the buttons by these labels.
  const about = (action: string) => `${action} · ${grantor}`;
  return (
    <Card gap={SPACING.md}>
      <View style={styles.head}>
        <View style={styles.person}>
          <Text style={styles.label}>{t('manageProxies.grantor')}</Text>
          <Text style={styles.name}>{grantor}</Text>
          {!!unit && <Text style={styles.label}>{unit}</Text>}
          {/* Right below the grantor's unit: the delegate may have one, too, which these don't describe. */}
          <View style={styles.facts}>
            {aliquotValue !== undefined && (
              <Text style={styles.label}>{`${t('manageProxies.aliquot')} ${aliquotValue}%`}</Text>
            )}
            <Badge
              size="small"
              variant={unitIsUpToDate ? 'success' : 'danger'}
              text={t(unitIsUpToDate ? 'manageProxies.upToDate' : 'manageProxies.delinquent')}
            />
          </View>
        </View>
        <View style={styles.status}>
          <Badge {...getStatusBadge('proxy', status)} size="small" />
          <IconLine icon={isInternal ? 'user-check' : 'user-plus'} tone={isInternal ? 'info' : 'warning'}>
            {wordFor('proxyType', type)}
          </IconLine>
        </View>
      </View>
      <Divider />
      <View style={styles.person}>
        <Text style={styles.label}>{t('manageProxies.delegate')}</Text>
        <Text style={styles.name}>{delegate}</Text>
      </View>
      {!isInternal && (
        <>
          <IconLine icon="id-card">{proxy.delegateDocumentId}</IconLine>
          <IconLine icon="mail">{proxy.delegateEmail}</IconLine>
        </>
      )}
      {documentUrl ? (
        <Button
          title={t('manageProxies.viewLetter')}
          accessibilityLabel={about(t('manageProxies.viewLetter'))}
          icon="file-text"
          variant="text"
          size="small"
          onPress={onLetter}
          style={styles.letter}
        />
      ) : (
        <IconLine icon="triangle-alert" tone="warning">
          {t('manageProxies.noLetter')}
        </IconLine>
      )}
      {status === 'PENDING' && (
        <>
          <Divider />
          <ButtonRow
            buttons={[
              {
                title: t('manageProxies.approve'),
                accessibilityLabel: about(t('manageProxies.approve')),
                icon: 'check',
                size: 'small',
                loading: busy,
                onPress: () => onReview('APPROVED'),
              },
              {
                title: t('manageProxies.reject'),
                accessibilityLabel: about(t('manageProxies.reject')),
                icon: 'x',
                variant: 'secondary',
                size: 'small',
                disabled: busy,
                onPress: () => onReview('REJECTED'),
              },
            ]}
          />
        </>
      )}
    </Card>
  );
}

/**
 * The rows wrap, and `person` may shrink, so long names and large letters don't push the badges
 * out of the card. The negative margin moves the letter's button to the left by `SPACING.md`.
 */
const styles = StyleSheet.create({
  head: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: SPACING.md },
  person: { flexShrink: 1, gap: 2 },
  status: { gap: SPACING.sm },
  label: TEXTS.small,
  name: TEXTS.strong,
  facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  letter: { alignSelf: 'flex-start', marginLeft: -SPACING.md },
});
