import type { Proxy } from '../../api/assembly';
import { fullNameOf } from '../../api/refs';

/** Who votes by a proxy; the empty text when the server sent only an id. */
export const delegateNameOf = ({ type, delegateUserId, delegateName = '' }: Proxy) =>
  type === 'INTERNAL' ? fullNameOf(delegateUserId) : delegateName;
