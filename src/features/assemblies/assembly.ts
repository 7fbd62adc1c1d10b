import type { Attendee, Proxy } from '@/api/assembly';
import { fullNameOf, idOf } from '@/api/refs';
import { textOr } from '@/kit/values/labels';
import { openWebsite } from '@/kit/values/share';

type Group = 'type' | 'convocation' | 'quorumType' | 'proxyType' | 'majorityBasis';

/** The text for a value from the server: the value itself where the catalogs have none. */
export const wordFor = (group: Group, value?: string) => (value ? textOr(`assemblies:${group}.${value}`, value) : '');

/** Whether somebody is at the assembly now. */
export const isAttending = (attendance: readonly Attendee[], userId?: string) =>
  attendance.some((each) => each.isPresent && idOf(each.userId) === userId);

/** The name of the person who casts a proxy's vote. Empty where the server has sent only an id. */
export const delegateNameOf = ({ type, delegateUserId, delegateName = '' }: Proxy) =>
  (type === 'INTERNAL' && fullNameOf(delegateUserId)) || delegateName;

/** "zoom.us/j/123", or a whole address anywhere in the text: "Zoom: https://zoom.us/j/123 Clave: 5". */
const WEB_PAGE = /https?:\/\/[^\s/]\S*|^\s*[^\s/:.]+\.[^\s/]\S*/i;

/** Opens the video meeting outside the app. Only web addresses: others could start anything on the phone. */
export function openStream(stored = '') {
  const page = WEB_PAGE.exec(stored)?.[0].trim();
  if (page) void openWebsite(page);
}
