import { text } from '@/i18n/text';
import type { AsyncDataError } from '../loading/asyncDataError';

/**
 * For an action's `failure` that advises to check something, like the chosen file: wrong advice without a connection.
 *
 *     useAction(upload, { failure: unlessOffline(t('upload.checkFile')) });
 */
export const unlessOffline =
  (advice: string) =>
  ({ kind, said }: AsyncDataError) =>
    said ?? (kind === 'network' ? text('common:states.errorMessage') : advice);
