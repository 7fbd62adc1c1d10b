/*
 * Loads the protocol whose id is in the route and shows its summary, a row of buttons and a card
 * for each step. `load` holds the record that all of them draw from; switching it on or off writes
 * the server's answer there, so everything changes together without another request. Copying
 * replaces the page with the copy's, and deleting leaves it. The three requests share one busy
 * flag that disables the whole row of buttons.
 */
import { StyleSheet } from 'react-native';
import { protocolsAPI, type Protocol } from '@/api/protocols';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { useAction } from '@/kit/forms/useAction';
import { useSendOnce, WHILE_TRYING } from '@/kit/forms/useSendOnce';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { ErrorState } from '@/kit/loading/states';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { FlowCard } from './FlowCard';
import { Summary } from './Summary';

/** One protocol with all its steps, and what can be done with it. */
export default function ProtocolDetailScreen({ navigation, route }: ScreenProps<'ProtocolDetail'>) {
  const { t } = useTranslation('protocols');
  const { protocolId } = route.params;
  // An answer without a protocol becomes null, which counts as data and not as a failed request,
  // so the page has to catch it itself below.
  const load = useAsyncData(async () => (await protocolsAPI.getById(protocolId)).protocol ?? null, [protocolId]);

  // After a lost answer nobody knows whether the copy was made, and sending again could make a
  // second one. So this also says how to recognize the copy: by the record in the answer, or among
  // all protocols by isSame.
  const copy = useSendOnce({
    kind: 'protocol copy',
    send: ({ _id }: Protocol) => protocolsAPI.duplicate(_id),
    recordIn: (answer) => answer.protocol,
    list: async () => (await protocolsAPI.getAll()).protocols,
    // The name can't serve here, because a copy gets another: that of "Incendio" is "Incendio
    // (copia)".
    isSame: (made, original) => made.startStepId === original.startStepId,
    about: ({ _id }) => _id,
    triedFor: WHILE_TRYING,
  });
  const duplicate = useAction(copy, {
    about: ({ name }) => name,
    success: t('detail.duplicateSuccess'),
    failure: () => t('detail.duplicateError'),
    // Replaces the page, so that going back from the copy doesn't lead to the original. Without a
    // record of the copy there is no id to open, and the page closes instead.
    whenInFront: (made) =>
      made ? navigation.replace('ProtocolDetail', { protocolId: made._id }) : navigation.goBack(),
  });
  // Sends the state that is wanted, not an order to flip it: for an active protocol that is false,
  // and sending false twice still ends in false. That is why it may be repeated.
  const toggle = useAction(({ _id, isActive }: Protocol) => protocolsAPI.update(_id, { isActive: !isActive }), {
    repeatable: true,
    about: ({ name }) => name,
    // Goes by the state in the answer, not by the one that was on the screen when the button was
    // pressed.
    success: ({ protocol }) => t(protocol.isActive ? 'detail.activated' : 'detail.deactivated'),
    failure: () => t('detail.toggleError'),
    done: ({ protocol }) => load.setData(protocol),
  });
  const remove = useAction(({ _id }: Protocol) => protocolsAPI.delete(_id), {
    ask: () => ({
      title: t('detail.deleteTitle'),
      message: t('detail.deleteMessage'),
      confirmText: t('detail.deleteConfirm'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t('detail.deleteSuccess'),
    failure: () => t('detail.deleteError'),
    // Nothing is left to show here once the protocol is deleted.
    whenInFront: () => navigation.goBack(),
  });
  const busy = duplicate.busy || toggle.busy || remove.busy;

  return (
    <AsyncScreen load={load} errorTitle={load.error?.kind === 'notFound' ? t('detail.notFound') : undefined}>
      {(protocol) => {
        // The other way of not being found, a request that fails with the kind notFound, gets its
        // title from AsyncScreen above.
        if (!protocol) return <ErrorState title={t('detail.notFound')} error={null} onRetry={load.reload} />;
        const { isActive, steps = [], startStepId } = protocol;
        // Spread first into each button, so that what follows wins: the delete button's "danger"
        // replaces "outline".
        const button = { size: 'small', variant: 'outline', disabled: busy, style: styles.button } as const;
        return (
          <>
            <Summary protocol={protocol} />
            <ButtonRow
              buttons={[
                {
                  ...button,
                  title: t('detail.actionEdit'),
                  icon: 'pencil',
                  onPress: () => navigation.navigate('EditProtocol', { protocolId }),
                },
                {
                  ...button,
                  title: t('detail.actionDuplicate'),
                  icon: 'copy',
                  loading: duplicate.busy,
                  onPress: () => duplicate.run(protocol),
                },
                {
                  ...button,
                  title: t(isActive ? 'detail.actionDeactivate' : 'detail.actionActivate'),
                  icon: 'power',
                  loading: toggle.busy,
                  onPress: () => toggle.run(protocol),
                },
                {
                  ...button,
                  title: t('detail.actionDelete'),
                  icon: 'trash',
                  variant: 'danger',
                  loading: remove.busy,
                  onPress: () => remove.run(protocol),
                },
              ]}
            />
            <SectionHead title={t('detail.sectionTitle')} />
            {steps.map((step, place) => (
              <FlowCard
                key={place}
                step={step}
                number={place + 1}
                isStart={step.stepId === startStepId}
                steps={steps}
              />
            ))}
          </>
        );
      }}
    </AsyncScreen>
  );
}

const styles = StyleSheet.create({ button: { minWidth: 120 } });
