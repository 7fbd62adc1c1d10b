/*
 * Checks which shortcuts four kinds of user get, and in which order, by their Spanish titles. Each
 * row of the table gives a user, the options and one expected string per block; `titles` builds
 * the actual strings by way of the viewer.
 */
import * as es from '@/i18n/es';
import { blocksOf, getFeatureCards } from './featureCards';
import { viewerOf } from '../viewer';

/**
 * The titles of each block joined by commas, or '' for an empty block. A key such as 'card.gym'
 * loses its prefix and is looked up as `gym`.
 */
const titles = (user: object, options?: { freeRuns?: number; listings?: boolean }) => {
  // The cast lets a row name just the user fields that matter to it.
  const viewer = viewerOf(user as never);
  const blocks = blocksOf(getFeatureCards(viewer, options), viewer);
  const texts: Record<string, string> = es.home.card;
  return Object.values(blocks).map((cards) => cards.map(({ title }) => texts[title.replace('card.', '')]).join(', '));
};

const RESIDENT_TILES = 'Nueva reserva, Mis reservas, Clases y eventos, Nueva visita, Mis visitas, Visitas frecuentes';
const BOARD =
  'Panel de la Junta, Actividad administrativa, Multas y descargos, Temas del edificio, Temas de administración';

// quick access, smart home, board, services
test.each([
  [
    'guard',
    { role: 'OWNER', activeRole: 'SECURITY' },
    {},
    [
      'Visitas frecuentes, Reportar incidente, Registrar paquete, Bitácora de visitas, Patrullaje, Protocolos',
      'Hogar inteligente',
      '',
      '',
    ],
  ],
  [
    'resident, with everything an owner could have',
    { role: 'RESIDENT' },
    { freeRuns: 0, listings: true },
    [RESIDENT_TILES, '', '', 'Reportes, Mis paquetes, Servicios, Gimnasio'],
  ],
  [
    'owner on the board',
    { role: 'OWNER', isBoardMember: true },
    { freeRuns: 1, listings: true },
    [
      RESIDENT_TILES,
      'Hogar inteligente',
      BOARD,
      'Reportes, Mis paquetes, Mi expediente, Estado de cuenta, Asambleas, Servicios, Gimnasio, Vender o alquilar, Residentes',
    ],
  ],
  ['nobody in particular, on the board', { role: 'GUEST', isBoardMember: true }, {}, ['', '', BOARD, '']],
])('shortcuts of a %s', (_, user, options, expected) => {
  // The first row is an owner whose active role is SECURITY and who is expected to get the guard's
  // cards.
  expect(titles(user, options)).toEqual(expected);
});
