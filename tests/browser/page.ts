import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** What is typed in, by its label; a required one says so after it. */
export const field = (page: Page, label: string) => page.getByRole('textbox', { name: new RegExp(`^${label}(,|$)`) });

export async function fill(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) await field(page, label).fill(value);
}

export async function signIn(page: Page, email: string, password = 'demo1234') {
  await page.getByTestId('login-email').fill(email);
  await page.getByTestId('login-password').fill(password);
  await page.getByTestId('login-submit').click();
}

/** What the screen in front says: those below it, which stay in the page, may say it too. */
export const shown = (page: Page, text: string | RegExp) => page.getByRole('main').last().getByText(text);

/** Writes in the thread in front, and sends it. */
export async function say(page: Page, text: string) {
  await page.getByRole('textbox', { name: /^(Escribe un mensaje|Mensaje para el asistente)/ }).fill(text);
  await button(page, 'Enviar mensaje').click();
}

/** Does what makes something on the page scroll, and waits until that has come to rest. */
export async function scrolledBy(page: Page, act: () => Promise<unknown>) {
  await page.evaluate(() => {
    const rest = { hasCome: false };
    document.addEventListener('scrollend', () => (rest.hasCome = true), { capture: true, once: true });
    Object.assign(globalThis, { rest });
  });
  await act();
  await page.waitForFunction('rest.hasCome');
}

/** Answers what the page asks before it goes on. */
export const answer = (page: Page, name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click();

interface File {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

/** Presses what opens the choice of files, and chooses these: some that are made up, or lie on this machine. */
export async function chooseFiles(opener: Locator, ...files: File[] | string[]) {
  const chooser = opener.page().waitForEvent('filechooser');
  await opener.click();
  await (await chooser).setFiles(files);
}
