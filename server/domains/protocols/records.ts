import type { Protocol, ProtocolStep } from '@/api/protocols';
import { table } from '../../domain';
import { demoProtocols } from './demoProtocols';

export interface StoredProtocol extends Protocol {
  propertyId: string;
  isActive: boolean;
  version: number;
  /** Deleted, but still needed by whoever is following it. */
  isDeleted?: boolean;
}

export const protocolTable = table<StoredProtocol>(demoProtocols);

/** The copy of a protocol that a run keeps, so that later changes don't alter it. */
export type Snapshot = Pick<Protocol, '_id' | 'name' | 'category' | 'steps' | 'startStepId'>;
export const snapshotOf = ({ _id, name, category, steps, startStepId }: Protocol): Snapshot =>
  structuredClone({ _id, name, category, steps, startStepId });

/** Finds a step. A transition without a next step ends the protocol: undefined then. */
export const stepOf = ({ steps }: Pick<Protocol, 'steps'>, id?: string | null): ProtocolStep | undefined =>
  steps.find(({ stepId }) => stepId === id);
