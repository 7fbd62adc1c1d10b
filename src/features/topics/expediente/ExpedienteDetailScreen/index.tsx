import { useTranslation } from '@/i18n/text';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import type { ScreenProps } from '@/kit/routing/screens';
import { Defence } from './Defence';
import { Outcome } from './Outcome';
import { Resolution } from './Resolution';
import { Sharing } from './Sharing';
import { Summary } from './Summary';
import { useMeasure } from './useMeasure';
import { Vote } from './Vote';

/** One warning or fine, from its issue over the owner's defence and the board's vote to its resolution. */
export default function ExpedienteDetailScreen({ route }: ScreenProps<'ExpedienteDetail'>) {
  const { expedienteId } = route.params;
  // The key keeps a text typed for one measure out of the form of the next.
  return <Measure key={expedienteId} id={expedienteId} />;
}

function Measure({ id }: { id: string }) {
  const { t } = useTranslation('expediente');
  const { load, me, settle } = useMeasure(id);
  return (
    <AsyncScreen load={load} errorTitle={t('detail.loadErrorBody')} width="form">
      {(expediente) => {
        const { status, descargo, unitId } = expediente;
        const isDefended = !!descargo?.submittedAt;
        const isInVote = status === 'EN_VOTACION';
        const part = { expediente, me, settle };
        return (
          <>
            <Summary expediente={expediente} />
            <Defence {...part} />
            {isDefended && (isInVote || status === 'RESUELTO') && <Vote {...part} />}
            {status === 'RESUELTO' && <Outcome expediente={expediente} />}
            {me.isAdministration && <Resolution {...part} />}
            {!!unitId && (me.isManager || me.isOwner) && <Sharing {...part} />}
          </>
        );
      }}
    </AsyncScreen>
  );
}
