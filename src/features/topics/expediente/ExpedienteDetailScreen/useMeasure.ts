import { expedienteAPI, type Expediente } from '@/api/expediente';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { settleOn, type Settle } from '../../settle';
import { useCapacities, type Capacities } from './useCapacities';

type Answer = { expediente: Expediente };
const recordIn = ({ expediente }: Answer) => expediente;

/** The props that the cards of the page share. */
export interface PartProps {
  expediente: Expediente;
  me: Capacities;
  settle: Settle<Answer, Expediente>;
}

/** Loads a measure. `me` says in which roles the person sees it, `settle` shows the result of each action on it. */
export function useMeasure(id: string) {
  const read = () => expedienteAPI.get(id);
  const load = useAsyncData(async () => recordIn(await read()), [id]);
  return { load, me: useCapacities(load.data), settle: settleOn({ read, recordIn, show: load.setData }) };
}
