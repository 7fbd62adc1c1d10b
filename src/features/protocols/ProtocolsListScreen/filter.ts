import type { ProtocolCategory } from '@/api/enums';
import type { Protocol } from '@/api/protocols';
import { CATEGORY_ORDER } from '../categories';

export type Filter = 'ALL' | ProtocolCategory;

/** Capitals make no difference, accents do. */
export function filterProtocols(protocols: readonly Protocol[], filter: Filter, search: string) {
  const query = search.trim().toLowerCase();
  const holds = (text = '') => text.toLowerCase().includes(query);
  return protocols.filter(
    ({ category, name, description }) =>
      (filter === 'ALL' || category === filter) && (holds(name) || holds(description)),
  );
}

/** By category; those of categories that the app doesn't know share the last section, called after the first of them. */
export function groupProtocols(protocols: readonly Protocol[]): { category: string; data: Protocol[] }[] {
  const others = protocols.filter(({ category }) => !CATEGORY_ORDER.includes(category));
  return [
    ...CATEGORY_ORDER.map((category) => ({
      category,
      data: protocols.filter((protocol) => protocol.category === category),
    })),
    { category: others[0]?.category ?? '', data: others },
  ].filter(({ data }) => data.length > 0);
}
