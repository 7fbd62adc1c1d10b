import type { AssemblyRules } from '../../../src/api/records';
import { HOUR, type New } from '../../domain';
import type { Demo } from '../../demo';
import type { StoredAssembly } from './records';

const RULES: AssemblyRules = {
  quorumType: 'ALIQUOT',
  quorumFirstCall: 50,
  quorumSecondCall: 20,
  quorumWaitMinutes: 60,
  onlyUpToDateCanVote: true,
  onlyUpToDateCountForQuorum: true,
  allowProxies: true,
  allowExternalProxies: true,
  maxProxiesPerPerson: 2,
};

export function demoAssemblies({ building, people, clock }: Demo): New<StoredAssembly>[] {
  const common = { propertyId: building._id, createdBy: people.admin._id, rules: RULES, documents: [] };
  return [
    {
      ...common,
      title: 'Asamblea ordinaria: presupuesto del próximo año',
      type: 'ORDINARY',
      convocation: 'FIRST',
      status: 'CONVENED',
      scheduledDate: clock.at(11, '19:00'),
      agenda: [
        { order: 1, title: 'Informe de la administración' },
        { order: 2, title: 'Presupuesto del próximo año', description: 'Sube la cuota de mantenimiento un 4%.' },
        { order: 3, title: 'Elección de la junta directiva' },
      ],
    },
    {
      ...common,
      title: 'Asamblea extraordinaria: bomba de agua',
      type: 'EXTRAORDINARY',
      convocation: 'SECOND',
      status: 'IN_PROGRESS',
      scheduledDate: new Date(Math.floor(clock.now() / HOUR) * HOUR).toISOString(),
      agenda: [{ order: 1, title: 'Cambio de la bomba de agua' }],
    },
  ];
}
