import { expedienteAPI, type Expediente } from '@/api/expediente';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { settleOn, type Settle } from '../../settle';
import { useCapacities, type Capacities } from './useCapacities';

type Answer = { expediente: Expediente };
const recordIn = ({ expediente }: Answer) => expediente;

/** What each part of the page is given. */
export interface PartProps {
  expediente: Expediente;
  me: Capacities;
  settle: Settle<Answer, Expediente>;
}

/** A measure, who is looking at it, and what is done to it. */
export function useMeasure(id: string) {
  const read = () => expedienteAPI.get(id);
  const load = useAsyncData(async () => recordIn(await read()), [id]);
  return { load, me: useCapacities(load.data), settle: settleOn({ read, recordIn, show: load.setData }) };
}
