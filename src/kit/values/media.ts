import { API_URL } from '@/config';

/** The address of the server's files: that of its API without "/api". */
export const MEDIA_BASE = API_URL.replace(/\/api\/?$/, '').replace(/\/+$/, '');

/**
 * What the server stores in a file field, as an address that can be shown or opened; null when there is no file, and
 * for a script, which a browser would run when it is opened.
 */
export function mediaUrl(stored: unknown): string | null {
  const value = typeof stored === 'string' ? stored.trim() : '';
  if (!value) return null;
  if (value.startsWith('//')) return `https:${value}`;
  if (/^javascript:/i.test(value)) return null;
  if (/^[a-z][a-z0-9+.-]*:/i.test(value)) return value;
  return MEDIA_BASE + (value.startsWith('/') ? '' : '/') + value;
}
