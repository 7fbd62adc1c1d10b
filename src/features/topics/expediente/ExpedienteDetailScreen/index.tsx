import { expedienteAPI } from '../../../../api/expediente';
import { useTranslation } from '../../../../i18n/text';
import { AsyncScreen } from '../../../../kit/AsyncScreen';
import type { ScreenProps } from '../../../../kit/screens';
import { useAsyncData } from '../../../../kit/useAsyncData';
import { Defence } from './Defence';
import { Outcome } from './Outcome';
import { Resolution } from './Resolution';
import { Sharing } from './Sharing';
import { Summary } from './Summary';
import { useCapacities } from './useCapacities';
import { Vote } from './Vote';

/** One warning or fine, from its issue over the owner's defence and the board's vote to its resolution. */
export default function ExpedienteDetailScreen({ route }: ScreenProps<'ExpedienteDetail'>) {
  const { expedienteId } = route.params;
  // What is written for one measure must not stand under another.
  return <Measure key={expedienteId} id={expedienteId} />;
}

function Measure({ id }: { id: string }) {
  const { t } = useTranslation('expediente');
  const read = async () => (await expedienteAPI.get(id)).expediente;
  const load = useAsyncData(read, [id]);
  const me = useCapacities(load.data);
  const shown = { read, show: load.setData };
  return (
    <AsyncScreen load={load} errorTitle={t('detail.loadErrorBody')} width="form">
      {(expediente) => {
        const { status, descargo, unitId } = expediente;
        const isDefended = !!descargo?.submittedAt;
        const isInVote = status === 'EN_VOTACION';
        return (
          <>
            <Summary expediente={expediente} />
            <Defence expediente={expediente} me={me} shown={shown} />
            {isDefended && (isInVote || status === 'RESUELTO') && (
              <Vote expediente={expediente} me={me} shown={shown} />
            )}
            {isInVote && me.isAdministration && <Resolution expediente={expediente} shown={shown} />}
            {status === 'RESUELTO' && <Outcome expediente={expediente} />}
            {!!unitId && (me.isManager || me.isOwner) && <Sharing expediente={expediente} shown={shown} />}
          </>
        );
      }}
    </AsyncScreen>
  );
}
