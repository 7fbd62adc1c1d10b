// Takes pictures of the app as a phone shows it:
// npm run look -- [--as guard] [--en] [--letters 1.6] [--out folder] /visitas /inicio …
import { mkdirSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import type { DemoPerson } from '../server/demo';
import { startApp } from '../tests/browser/app';

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    as: { type: 'string' },
    en: { type: 'boolean' },
    letters: { type: 'string' },
    out: { type: 'string', default: 'pictures' },
  },
});

const app = await startApp({});
mkdirSync(values.out, { recursive: true });
for (const path of positionals.length ? positionals : ['/']) {
  const page = await app.open({
    as: values.as as DemoPerson,
    path,
    language: values.en ? 'en' : 'es',
    letters: Number(values.letters),
  });
  page.on('console', (message) => message.type() === 'error' && console.error(path, message.text()));
  page.on('pageerror', (error) => console.error(path, error.message));
  await page.getByRole('main').first().waitFor(); // on a busy machine, the splash is shown for long
  await page.waitForLoadState('networkidle').catch(() => undefined);
  await page.waitForTimeout(700);
  const file = join(
    values.out,
    `${[values.as ?? 'signed-out', values.en ? 'en' : 'es', path.replace(/\W+/g, '-')].join('_')}.png`,
  );
  await page.screenshot({ path: file });
  console.log(file);
  await page.context().close();
}
await app.close();
