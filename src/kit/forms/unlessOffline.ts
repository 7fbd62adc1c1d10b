import { text } from '@/i18n/text';
import type { AsyncDataError } from '../loading/asyncDataError';

/**
 * For an action's `failure` that tells the person to check a file, say. Without a connection that would be wrong advice:
 *
 *     useAction(upload, { failure: unlessOffline(t('upload.wrongFile')) });
 */
export const unlessOffline =
  (advice: string) =>
  ({ kind, said }: AsyncDataError) =>
    said ?? (kind === 'network' ? text('common:states.errorMessage') : advice);
