import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

const PRESSABLE = ['button', 'tab', 'radio', 'checkbox'] as const;
/** Presses the control of exactly that name, the last one if there are several. */
export const press = (page: Page, name: string | RegExp) =>
  PRESSABLE.map((role) => page.getByRole(role, { name, exact: true }))
    .reduce((some, others) => some.or(others))
    .last()
    .click();

/** A text field by its label, which goes on after a comma if the field is required. */
export const field = (page: Page, label: string) =>
  page.getByRole('textbox', { name: new RegExp(`^${RegExp.escape(label)}(,|$)`) });

export async function fill(page: Page, values: Record<string, string>) {
  for (const [label, value] of Object.entries(values)) await field(page, label).fill(value);
}

export async function signIn(page: Page, email: string, password = 'demo1234') {
  await page.getByTestId('login-email').fill(email);
  await page.getByTestId('login-password').fill(password);
  await page.getByTestId('login-submit').click();
}

/** A text on the screen in front. The screens below it stay in the page, and may contain it too. */
export const shown = (page: Page, text: string | RegExp) => page.getByRole('main').last().getByText(text);

/** Waits until the screen in front shows the text. */
export const sees = (page: Page, text: string | RegExp) => shown(page, text).first().waitFor();

/** Writes in the thread in front, and sends it. */
export async function say(page: Page, text: string) {
  await page.getByRole('textbox', { name: /^(Escribe un mensaje|Mensaje para el asistente)/ }).fill(text);
  await button(page, 'Enviar mensaje').click();
}

/** Does what makes the page scroll, and waits until it has come to rest, before and after. */
export async function scrolledBy(page: Page, act: () => Promise<unknown>) {
  await page.evaluate(() => {
    const scrolling = { events: 0, stillFrames: 0 };
    const onScroll = () => Object.assign(scrolling, { events: scrolling.events + 1, stillFrames: 0 });
    document.addEventListener('scroll', onScroll, { capture: true });
    const onFrame = () => {
      scrolling.stillFrames++;
      requestAnimationFrame(onFrame);
    };
    onFrame();
    Object.assign(globalThis, { scrolling });
  });
  await page.waitForFunction('scrolling.stillFrames > 10');
  const before = await page.evaluate('scrolling.events');
  await act();
  await page.waitForFunction(`scrolling.events > ${before} && scrolling.stillFrames > 10`);
}

/** Presses a button of the open dialog. */
export const answer = (page: Page, name: string) => page.getByRole('alertdialog').getByRole('button', { name }).click();

interface File {
  name: string;
  mimeType: string;
  buffer: Buffer;
}

/** Presses what opens the file chooser and picks these files, made up or by their paths. */
export async function chooseFiles(opener: Locator, ...files: File[] | string[]) {
  const chooser = opener.page().waitForEvent('filechooser');
  await opener.click();
  await (await chooser).setFiles(files);
}
