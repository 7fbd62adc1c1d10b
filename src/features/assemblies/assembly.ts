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

/** "zoom.us/j/123", or a whole address anywhere in the text: "Zoom: https://zoom.us/j/123 Clave: 5". */
const WEB_PAGE = /https?:\/\/[^\s/]\S*|^\s*[^\s/:.]+\.[^\s/]\S*/i;

/** Leaves the video meeting to the system. Only a page on the web is one: an address can do other things, too. */
export function openStream(stored = '') {
  const page = WEB_PAGE.exec(stored)?.[0].trim();
  if (page) void openWebsite(page);
}
