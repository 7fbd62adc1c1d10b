/** In the same tab: a new one has no session to return to, and browsers block it some seconds after a press. */
export async function openPage(url: string): Promise<void> {
  if (/^https?:/i.test(url)) window.location.assign(url);
}
