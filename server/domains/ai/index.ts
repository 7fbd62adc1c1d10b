import { domain } from '../../domain';
import { conversationBook } from './conversations';

export { bringAnswer } from './conversations';

export const ai = domain((tools) => {
  const book = conversationBook(tools);
  return {
    'GET /ai/session': ({ user }) => ({ session: book.current(user._id, user.propertyId) }),
    'POST /ai/session/new': ({ user }) => ({ session: book.begin(user) }),
  };
});
