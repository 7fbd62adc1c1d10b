/*
 * Checks how a status code of some kind becomes a label, a variant, an icon and a colour, and what
 * unknown or missing codes give.
 */
import { initI18n } from '@/i18n/i18n';
import { resolveBadgeVariant } from '../Badge';
import { getRoleLabel, getStatusBadge, getStatusKeys, getStatusMeta, type StatusKind } from './status';

beforeAll(() => void initI18n('es'));

// Blanks and case don't matter, and a Spanish word can stand for a code: " alta " becomes HIGH. A
// kind without a table still gets a readable label from its code, so half_full reads "Half full"
// in neutral.
test.each<[StatusKind, string | null, object]>([
  ['visit', ' pending ', { label: 'Aprobada', variant: 'info', icon: 'clock' }],
  ['incidentSeverity', ' alta ', { status: 'HIGH', label: 'Alta', variant: 'warning', badgeColor: '#FB923C' }],
  ['patrolSeverity', 'Crítico', { label: 'Crítica', variant: 'danger' }],
  ['report', 'EN_ESPERA', { label: 'En espera', variant: 'neutral' }],
  ['parking' as StatusKind, 'half_full', { status: 'HALF_FULL', label: 'Half full', variant: 'neutral' }],
  ['visit', '', { label: '', variant: 'neutral' }],
  ['visit', null, { label: '', variant: 'neutral' }],
])('%s %p', (kind, code, expected) => expect(getStatusMeta(kind, code)).toMatchObject(expected));

test('a badge takes a colour only from a status that has its own', () => {
  expect(getStatusBadge('visit', 'PENDING')).toEqual({ text: 'Aprobada', variant: 'info' });
  expect(getStatusBadge('patrolSeverity', 'HIGH')).toEqual({ text: 'Alta', variant: 'warning', color: '#FB923C' });
  // Objects inherit "toString", so a plain property lookup would find a function there; it has to
  // count as unknown.
  expect(['primary', 'danger', 'toString'].map(resolveBadgeVariant)).toEqual(['accent', 'danger', 'neutral']);
});

test('codes without a text or a row', () => {
  expect([getRoleLabel('OWNER'), getRoleLabel('JANITOR'), getRoleLabel(undefined)]).toEqual([
    'Propietario',
    'JANITOR',
    '',
  ]);
  expect(getStatusKeys('incidentSeverity')).toEqual(['LOW', 'MEDIUM', 'HIGH', 'CRITICAL']);
  expect(getStatusKeys('parking' as StatusKind)).toEqual([]);
  // An icon key in the result, even an undefined one, would overwrite the default spread before
  // it.
  expect({ icon: 'file-text', ...getStatusMeta('protocolCategory', 'OTHER') }.icon).toBe('file-text');
});
