import type { Protocol, ProtocolStep } from '@/api/protocols';
import { table } from '../../domain';
import { demoProtocols } from './demoProtocols';

export interface StoredProtocol extends Protocol {
  propertyId: string;
  isActive: boolean;
  version: number;
  /** Stays for whoever is in the middle of it. */
  isDeleted?: boolean;
}

export const protocolTable = table<StoredProtocol>(demoProtocols);

/** What a run keeps of its protocol, whatever becomes of that meanwhile. */
export type Snapshot = Pick<Protocol, '_id' | 'name' | 'category' | 'steps' | 'startStepId'>;
export const snapshotOf = ({ _id, name, category, steps, startStepId }: Protocol): Snapshot =>
  structuredClone({ _id, name, category, steps, startStepId });

/** A way out that leads nowhere ends the protocol: nothing is found for it. */
export const stepOf = ({ steps }: Pick<Protocol, 'steps'>, id?: string | null): ProtocolStep | undefined =>
  steps.find(({ stepId }) => stepId === id);
