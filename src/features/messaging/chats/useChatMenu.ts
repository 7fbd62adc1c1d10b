/*
 * Prepares the three actions on a conversation and returns a function that opens their menu. The
 * options carry functions as their values, so what `choose` gives back is run directly. Each
 * action has its own question and messages; blocking and closing also hand over the step back to
 * the previous screen, while reporting doesn't.
 */
import { useNavigation } from '@react-navigation/native';
import { intercomAPI } from '@/api/intercom';
import type { UserRef } from '@/api/records';
import { fullNameOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { choose } from '@/kit/feedback';
import { useAction } from '@/kit/forms/useAction';
import { isAdministrator } from './people';

/** The menu of a conversation: report, block and close. `other` is null in a reported one, which can only be closed. */
export function useChatMenu(chatId: string, other: UserRef | null | undefined) {
  const { t } = useTranslation('intercom');
  const navigation = useNavigation();
  const name = fullNameOf(other);
  const leave = () => navigation.goBack();

  const report = useAction(() => intercomAPI.reportContent({ chatId }), {
    ask: () => ({
      title: t('chat.report.title'),
      message: t('chat.report.message'),
      confirmText: t('chat.report.confirm'),
    }),
    about: () => name,
    success: t('chat.report.sentMessage'),
    failure: t('chat.report.error'),
  });
  const block = useAction((userId: string) => intercomAPI.blockUser(userId), {
    ask: () => ({
      title: t('chat.block.title', { name }),
      message: t('chat.block.message'),
      confirmText: t('chat.block.confirm'),
      destructive: true,
    }),
    repeatable: true,
    about: () => name,
    success: t('chat.block.doneMessage', { name }),
    failure: t('chat.block.error'),
    whenInFront: leave,
  });
  const close = useAction(() => intercomAPI.closeChat(chatId), {
    ask: () => ({
      title: t('chat.close.title'),
      message: t('chat.close.message'),
      confirmText: t('chat.close.confirm'),
      destructive: true,
    }),
    repeatable: true,
    about: () => name,
    success: t('chat.close.done'),
    failure: () => t('chat.close.error'),
    whenInFront: leave,
  });

  // False for administrators, for security and while `other` is null or undefined. The check also
  // narrows the type: `other._id` in the block option compiles because `other` is a parameter that
  // is never reassigned.
  const canBlock = !!other?._id && !isAdministrator(other.role) && other.role !== 'SECURITY';
  // Only null drops the report option; undefined keeps it. An `other` with the role ADMIN gets
  // report and close, a null one gets close alone.
  return async () => {
    const run = await choose({
      title: t('chat.menu.title'),
      options: [
        ...(other === null ? [] : [{ text: t('chat.menu.report'), value: () => report.run() }]),
        ...(canBlock
          ? [{ text: t('chat.menu.block', { name }), value: () => block.run(other._id), style: 'destructive' as const }]
          : []),
        { text: t('chat.menu.close'), value: () => close.run(), style: 'destructive' as const },
      ],
    });
    // Without a choice `run` is undefined, and nothing happens.
    await run?.();
  };
}
