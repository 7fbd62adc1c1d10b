import type { Browser, BrowserContextOptions, Page } from 'playwright-core';
import { startServer, type LocalServer } from '../../server/app';
import type { DemoPerson } from '../../server/demo';
import { cameraSeeing } from './camera';
import { launchBrowser } from './launch';
import { enlargeLetters } from './letters';

interface OpenOptions extends BrowserContextOptions {
  /** Signed in as this demo person; left out, the page opens signed out. */
  as?: DemoPerson;
  path?: string;
  language?: 'es' | 'en';
  /** A QR code that is held before the camera. */
  sees?: string;
  /** How much larger the phone's owner has made all texts: 1.6, say. */
  letters?: number;
  /** The phone of somebody who is done with it: that takes a third of what a new one does. */
  on?: Page;
}

/** A Wednesday that each test begins on, so that none depends on the hour or the month in which it runs. */
const MORNING = '2027-01-13T10:00:00-05:00';

/** The whole app on one machine: a server with a demo building of its own, and people looking at it in a browser. */
export async function startApp(
  options: Parameters<typeof startServer>[0] = { clock: MORNING },
  browserArgs: string[] = [],
) {
  const server: LocalServer = await startServer(options);
  const browser: Browser = await launchBrowser(browserArgs);
  const withCamera: Browser[] = [];
  let turns = 0;

  async function newPhone({ language = 'es', sees, letters, ...context }: Omit<OpenOptions, 'as' | 'path' | 'on'>) {
    if (sees) withCamera.push(await launchBrowser(cameraSeeing(sees)));
    const phone = await (sees ? withCamera.at(-1)! : browser).newContext({
      viewport: { width: 390, height: 844 },
      deviceScaleFactor: 2,
      hasTouch: true,
      locale: language === 'en' ? 'en-US' : 'es-PA',
      timezoneId: 'America/Panama',
      ...context,
    });
    phone.setDefaultTimeout(90_000); // a busy machine may take 10 s for one press
    // The compiler marks named functions with it, also those that a test hands over to the page.
    await phone.addInitScript('globalThis.__name = (named) => named');
    if (letters) await enlargeLetters(phone, letters);
    if (options.clock) await phone.clock.setSystemTime(server.clock.now());
    return phone;
  }

  return {
    server,
    browser,
    /** A phone of its own for each call, so that several people can be signed in at once. */
    async open({ as, path = '/', on, ...phoneOptions }: OpenOptions = {}): Promise<Page> {
      const phone = on?.context() ?? (await newPhone(phoneOptions));
      if (as) {
        const token = server.token(as);
        const answer = await fetch(`${server.url}/api/auth/profile`, { headers: { authorization: `Bearer ${token}` } });
        const { user } = (await answer.json()) as { user: object };
        await phone.addInitScript(
          ([turn, token, user]) => {
            if (Number(sessionStorage.getItem('turn')) >= Number(turn)) return; // a reload keeps what the app made of it
            sessionStorage.clear();
            sessionStorage.setItem('turn', turn);
            sessionStorage.setItem('@auth_token', token);
            sessionStorage.setItem('@user_data', user);
          },
          [`${++turns}`, token, JSON.stringify(user)],
        );
      }
      const page = on ?? (await phone.newPage());
      await page.goto(server.url + path);
      return page;
    },
    /** Moves the server's clock, and with it every phone's. */
    async itIs(instant: string) {
      server.clock.set(instant);
      for (const phone of browser.contexts()) await phone.clock.setSystemTime(server.clock.now());
    },
    async close() {
      await Promise.all([browser, ...withCamera].map((each) => each.close()));
      await server.close();
    },
  };
}
