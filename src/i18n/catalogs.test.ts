import * as en from './en';
import * as es from './es';

type Tree = { [key: string]: Tree | string | string[] };

const placeholders = (text: unknown) =>
  [...new Set(String(text).match(/\{\{\w+\}\}|<\/?\w+>/g) ?? [])].sort((a, b) => a.localeCompare(b)).join(' ');

/** Each text's key, "home:greeting.morning", with its placeholders. */
function leaves(tree: Tree, path: string): [string, string][] {
  return Object.entries(tree).flatMap(([key, value]) => {
    const here = path ? `${path}${path.includes(':') ? '.' : ':'}${key}` : key;
    return typeof value === 'object' && !Array.isArray(value) ? leaves(value, here) : [[here, placeholders(value)]];
  });
}

/** The only text that one language alone has: nothing in English calls a week's days by that name. */
const SPANISH_ONLY = ['adminActivity:period.semana'];

test('both languages hold the same texts, with the same gaps to fill', () => {
  const spanish = leaves(es, '').filter(([key]) => !SPANISH_ONLY.includes(key));
  expect(leaves(en, '')).toEqual(spanish);
});
