/*
 * Checks that a pasted link, part of a link or a bare code gives the token, and that text matching
 * neither link form comes back trimmed.
 */
import { extractToken } from './registrationLink';

// The fourth row holds both forms: the query's value wins over the path's.
test.each([
  ['https://telqa.example/registro/abc123', 'abc123'],
  ['https://telqa.example/REGISTRO/abc123/?utm=x', 'abc123'],
  ['https://telqa.example/?a=1&Registro=abc123&b=2', 'abc123'],
  ['https://telqa.example/registro/path?registro=query', 'query'],
  ['Regístrate aquí: https://telqa.example/registro/abc123 ¡Gracias!', 'abc123'],
  ['telqahome://registro/abc123', 'abc123'],
  ['  abc123 ', 'abc123'],
  ['https://telqa.example/registro-residente/abc', 'https://telqa.example/registro-residente/abc'],
  ['   ', ''],
])('%s holds the code %s', (pasted, token) => {
  expect(extractToken(pasted)).toBe(token);
});
