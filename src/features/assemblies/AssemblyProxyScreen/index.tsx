/*
 * Puts together the screen for giving and revoking proxies in one assembly. useDelegation loads
 * the options and the person's own proxies and holds the form; this code decides what to show of
 * them. Where a vote can be delegated, there are the form and a send button in the footer,
 * otherwise the reason why not. The given proxies stand below in either case, and revoking one
 * reloads the data quietly.
 */
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { EmptyState, ErrorBanner, ErrorState } from '@/kit/loading/states';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { LIST_HEIGHT } from './CandidateList';
import { DelegationFields } from './DelegationFields';
import { MyProxies } from './MyProxies';
import { useDelegation } from './useDelegation';

/** Owners let somebody else cast a unit's vote in one assembly, and see whether that was approved. */
export default function AssemblyProxyScreen({ route }: ScreenProps<'AssemblyProxy'>) {
  const { t } = useTranslation('assemblies');
  const { assemblyId } = route.params;
  const { load, form, free, unit, type } = useDelegation(assemblyId);
  // False until the data has arrived, and also when each unit has a proxy: two units, both with an
  // active one, leave free empty, so neither form nor button appears.
  const canDelegate = !!load.data?.options.rules?.allowProxies && free.length > 0;

  // Refreshing is off while the form is shown. The bottom offset matches the height that the list
  // of neighbours may take, so it applies to INTERNAL only.
  return (
    <AsyncScreen
      load={load}
      width="form"
      refreshable={!canDelegate}
      bottomOffset={type === 'INTERNAL' ? LIST_HEIGHT : undefined}
      footer={
        canDelegate && (
          <Button
            title={t('proxy.delegateVote')}
            icon="send"
            size="large"
            fullWidth
            loading={form.busy}
            onPress={form.submit}
          />
        )
      }
    >
      {({ options, proxies, proxiesFailed }) => {
        const { rules, units } = options;
        // The options can arrive without rules, and nothing below can be decided without them.
        if (!rules) return <ErrorState error={load.error} onRetry={load.reload} />;
        const { allowProxies, maxProxiesPerPerson } = rules;
        // Chooses the wording when no unit is free: one pending proxy is enough to say that
        // something can still be revoked.
        const isRevocable = proxies.some(({ status }) => status === 'PENDING');
        // Proxies that failed to load don't block the form: a banner with a retry appears below
        // it, and MyProxies gets an empty list. A maximum of 0, or none, shows no notice.
        return (
          <>
            {!allowProxies || !units.length ? (
              <EmptyState
                icon="shield"
                title={t(allowProxies ? 'proxy.noOwnUnitsTitle' : 'proxy.notAllowedTitle')}
                message={t(allowProxies ? 'proxy.noOwnUnitsMsg' : 'proxy.notAllowedMsg')}
              />
            ) : (
              <>
                {!!maxProxiesPerPerson && <Notice text={t('proxy.rulesMax', { count: maxProxiesPerPerson })} />}
                {canDelegate ? (
                  <DelegationFields form={form} unit={unit} type={type} options={options} />
                ) : (
                  // A co-owner's proxy isn't among those below: only they can revoke it.
                  <Notice text={t(isRevocable ? 'proxy.allDelegated' : 'proxy.allDelegatedForGood')} />
                )}
              </>
            )}
            {proxiesFailed && (
              <ErrorBanner
                error={null}
                message={t('proxy.myProxiesError')}
                retrying={load.loading}
                onRetry={load.reload}
              />
            )}
            <MyProxies assemblyId={assemblyId} proxies={proxies} onRevoked={load.reloadQuietly} />
          </>
        );
      }}
    </AsyncScreen>
  );
}
