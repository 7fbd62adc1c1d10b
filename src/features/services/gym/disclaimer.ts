import { text } from '@/i18n/text';
import { confirm } from '@/kit/feedback';
import { storage } from '@/platform/storage';

const KEY = 'gym.disclaimerAcceptedV1';

/** Whether somebody on this device has taken note of the risks. Asks them before the first workout, and never again. */
export async function acceptDisclaimer(): Promise<boolean> {
  if ((await storage.get(KEY).catch(() => null)) === '1') return true;
  const accepted = await confirm({
    title: text('gym:disclaimer.title'),
    message: text('gym:disclaimer.full'),
    confirmText: text('gym:disclaimer.accept'),
    cancelText: text('gym:disclaimer.cancel'),
  });
  if (accepted) await storage.set(KEY, '1').catch(() => undefined); // without the mark, they are asked again next time
  return accepted;
}
