import type { ProtocolCategory } from '@/api/enums';
import type { Protocol } from '@/api/protocols';
import { matchesSearch } from '@/kit/lists/search';
import { CATEGORY_ORDER } from '../categories';

export type Filter = 'ALL' | ProtocolCategory;

export const filterProtocols = (protocols: readonly Protocol[], filter: Filter, search: string) =>
  protocols.filter(
    ({ category, name, description }) =>
      (filter === 'ALL' || category === filter) && matchesSearch([name, description], search),
  );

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
