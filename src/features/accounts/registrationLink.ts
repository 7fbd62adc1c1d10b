/** Takes the building's code out of what somebody pasted: a whole link, a piece of one, or the bare code. */
export function extractToken(pasted: string): string {
  const text = pasted.trim();
  const inLink = text.match(/[?&]registro=([^&\s]+)/i) ?? text.match(/registro\/([^/?\s]+)/i);
  return inLink ? inLink[1] : text;
}
