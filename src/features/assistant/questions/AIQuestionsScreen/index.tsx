/*
 * Lists the assistant's questions in one list: overtaken drafts first, then the pending questions,
 * then a row that unfolds the answered ones. The questions come from one load, which `useAnswers`
 * shares so that it can reload them after sending. Drafts live in that hook and not in the cards,
 * so a reload that moves a question to another group doesn't lose its text.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { aiAPI, type AIQuestion } from '@/api/ai';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Collapsible } from '@/kit/Collapsible';
import { Unsent } from '@/kit/conversation/Unsent';
import { Heading } from '@/kit/Heading';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { AnsweredCard } from './AnsweredCard';
import { PendingCard } from './PendingCard';
import { useAnswers } from './useAnswers';

/** The list's row after the pending questions, which shows and hides the answered ones. */
const TOGGLE = { _id: 'toggle' };

/** Questions that the assistant couldn't answer, for the administration. */
export default function AIQuestionsScreen() {
  const { t } = useTranslation('adminOps');
  // Loads the questions of every status at once; the groups below are filtered from it. The empty
  // initial list lets those filters run before the first answer.
  const load = useAsyncData(async () => (await aiAPI.getQuestions()).questions, [], { initial: [] });
  const answers = useAnswers(load);
  const [showsAnswered, setShowsAnswered] = useState(false);
  // A new question appears without the list being reloaded by hand. What is being typed isn't
  // touched.
  useServerEvent('notification', (notice) => {
    if (notice?.type === 'AI_QUESTION') void load.reloadQuietly();
  });

  const pending = load.data.filter(({ status }) => status === 'PENDING');
  // Whoever was still writing when somebody else answered finds their text at the top, not below all that is pending.
  const overtaken = load.data.filter((each) => each.status === 'ANSWERED' && answers.isUnsent(each));
  // `overtaken` holds the very objects of `load.data`, so `includes` can compare by identity.
  // Without this filter an overtaken question would be listed twice once the answered ones are
  // shown.
  const answered = load.data.filter((each) => each.status === 'ANSWERED' && !overtaken.includes(each));
  // With one overtaken, two pending and three other answered questions, that makes four rows while
  // folded (1 + 2 + the toggle) and seven when unfolded. Without other answered questions there is
  // no toggle.
  const items = [...overtaken, ...pending, ...(answered.length ? [TOGGLE] : []), ...(showsAnswered ? answered : [])];
  const renderItem = (item: AIQuestion | typeof TOGGLE) => {
    // The toggle is the only row without a `status`. This check also narrows the type for the code
    // below.
    if (!('status' in item)) {
      return (
        <Collapsible
          title={
            showsAnswered ? t('aiQuestions.hideAnswered') : t('aiQuestions.showAnswered', { count: answered.length })
          }
          open={showsAnswered}
          onChange={setShowsAnswered}
        />
      );
    }
    // The card of an overtaken question also shows the draft that wasn't sent, with the reason and
    // a way to discard it. Once discarded, the question joins the other answered ones.
    if (item.status === 'ANSWERED') {
      return (
        <AnsweredCard question={item}>
          {overtaken.includes(item) && (
            <Unsent
              {...answers.draftOf(item._id)}
              why={t('aiQuestions.answeredMeanwhile')}
              onDiscard={() => answers.discard(item._id)}
            />
          )}
        </AnsweredCard>
      );
    }
    // Only pending questions get this far, since `items` holds no other status. Draft, busy state
    // and changes all go by the question's id, so the cards don't affect each other.
    return (
      <PendingCard
        question={item}
        draft={answers.draftOf(item._id)}
        busy={answers.isSending(item._id)}
        onChange={(changes) => answers.edit(item._id, changes)}
        onSend={() => answers.submit(item)}
      />
    );
  };

  // With answered questions only, the heading counts zero and a line says that none are pending.
  // With no rows at all both are left out, and `empty` has the word.
  return (
    <AsyncList
      load={load}
      items={items}
      renderItem={renderItem}
      skeleton="cards"
      width="form"
      gap={SPACING.lg}
      hasFields
      header={
        <>
          <Text style={styles.text}>{t('aiQuestions.subtitle')}</Text>
          {items.length > 0 && <Heading>{t('aiQuestions.pending', { count: pending.length })}</Heading>}
          {items.length > 0 && !pending.length && <Text style={styles.text}>{t('aiQuestions.noPending')}</Text>}
        </>
      }
      empty={{
        icon: 'circle-question-mark',
        title: t('aiQuestions.emptyTitle'),
        message: t('aiQuestions.empty'),
      }}
    />
  );
}

const styles = StyleSheet.create({ text: TEXTS.quiet });
