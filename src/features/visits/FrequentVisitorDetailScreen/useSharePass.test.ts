/*
 * Checks the text that passMessage builds, line by line, once with everything known and once with
 * the least.
 */
import { textsOf } from '../../../../tests/texts';
import type { FrequentVisitor } from '@/api/frequentVisitors';
import type { Property } from '@/api/records';
import { passMessage } from './useSharePass';

/**
 * Has both a name and a location, so the building line and the directions should both appear.
 */
const building: Property = {
  _id: 'b1',
  name: 'PH Vista del Mar',
  settings: { brokerLocation: { latitude: 8.9, longitude: -79.5 } },
};
const nora: FrequentVisitor = { _id: 'v1', name: 'Nora & Paz', accessType: 'PERMANENT', schedule: [], isActive: true };
/**
 * Splits at line breaks, so blank lines count too: each '' in the expected lists is an empty line
 * of the message.
 */
const message = (visitor: FrequentVisitor, at?: Property) => passMessage(textsOf('owner'), visitor, at).split('\n');

test('the message that goes with a pass says what is known and leaves out the rest', () => {
  expect(message({ ...nora, document: '8-1-2', relationship: 'Niñera' }, building)).toEqual([
    'Código QR de acceso para Nora & Paz',
    '',
    'Documento: 8-1-2',
    'Edificio: PH Vista del Mar',
    'Tipo: Permanente',
    'Relación: Niñera',
    '',
    'Cómo llegar:',
    expect.stringMatching(/^Waze: https.*8\.9,-79\.5/),
    expect.stringMatching(/^Google Maps: https/),
    '',
    'Muestra este código QR al guardia para ingresar.',
  ]);
  // Without document, relationship and building, those lines and the directions go entirely and
  // leave no extra blank lines; only the type remains between the two gaps.
  expect(message({ ...nora, accessType: 'SCHEDULED' })).toEqual([
    'Código QR de acceso para Nora & Paz',
    '',
    'Tipo: Programado',
    '',
    'Muestra este código QR al guardia para ingresar.',
  ]);
});
