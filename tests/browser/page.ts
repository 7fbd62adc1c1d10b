import type { Locator, Page } from 'playwright-core';

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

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
