/** In the same tab: another one would have no session to come back to, and browsers block it some seconds after a press. */
export async function openPage(url: string): Promise<void> {
  if (/^https?:/i.test(url)) window.location.assign(url);
}
