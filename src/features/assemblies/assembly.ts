import type { Attendee, Proxy } from '@/api/assembly';
import { fullNameOf, idOf } from '@/api/refs';
import { textOr } from '@/kit/values/labels';
import { openWebsite } from '@/kit/values/share';

type Group = 'type' | 'convocation' | 'quorumType' | 'proxyType' | 'majorityBasis';

/** What a value from the server is called. One that we have no word for stands as it came. */
export const wordFor = (group: Group, value?: string) => (value ? textOr(`assemblies:${group}.${value}`, value) : '');

/** Whether somebody is at the assembly now. */
export const isAttending = (attendance: readonly Attendee[], userId?: string) =>
  attendance.some((each) => each.isPresent && idOf(each.userId) === userId);

/** Who votes by a proxy; the empty text when the server sent only an id. */
export const delegateNameOf = ({ type, delegateUserId, delegateName = '' }: Proxy) =>
  (type === 'INTERNAL' && fullNameOf(delegateUserId)) || delegateName;

/** "mailto:", "intent:" and the like. Before the colon in "zoom.us:443" there is a host. */
const OTHER_SCHEME = /^(?!https?:)[a-z\d+-]+:/i;

/** Leaves the video meeting to the system. Only a page on the web is one: an address can do other things, too. */
export function openStream(address = '') {
  const page = address.trim();
  if (page && !OTHER_SCHEME.test(page)) void openWebsite(page);
}
