import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { aiAPI } from '../../../../api/ai';
import { COLORS, SPACING, TYPOGRAPHY } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { AsyncPart } from '../../../../kit/AsyncPart';
import { Collapsible } from '../../../../kit/Collapsible';
import { FormScreen } from '../../../../kit/FormScreen';
import { Heading } from '../../../../kit/Heading';
import { pullToRefresh } from '../../../../kit/refresh';
import { EmptyState } from '../../../../kit/states';
import { useAsyncData } from '../../../../kit/useAsyncData';
import { useServerEvent } from '../../../../kit/useServerEvent';
import { AnsweredCard } from './AnsweredCard';
import { PendingCard } from './PendingCard';
import { useAnswers } from './useAnswers';

/** What the assistant couldn't answer: here the administration does. */
export default function AIQuestionsScreen() {
  const { t } = useTranslation('adminOps');
  const load = useAsyncData(async () => (await aiAPI.getQuestions()).questions ?? [], []);
  const answers = useAnswers(load);
  const [showsAnswered, setShowsAnswered] = useState(false);
  useServerEvent<{ type: string }>('notification', (notice) => {
    if (notice?.type === 'AI_QUESTION') void load.reloadQuietly();
  });

  return (
    <FormScreen refreshControl={pullToRefresh(load)}>
      <Text style={styles.subtitle}>{t('aiQuestions.subtitle')}</Text>
      <AsyncPart load={load} skeleton="cards" style={styles.questions}>
        {(questions) => {
          const pending = questions.filter(({ status }) => status === 'PENDING');
          const answered = questions.filter(({ status }) => status === 'ANSWERED');
          if (!questions.length) {
            return (
              <EmptyState
                icon="circle-question-mark"
                title={t('aiQuestions.emptyTitle')}
                message={t('aiQuestions.empty')}
              />
            );
          }
          return (
            <>
              <Heading>{t('aiQuestions.pending', { count: pending.length })}</Heading>
              {!pending.length && <Text style={styles.subtitle}>{t('aiQuestions.noPending')}</Text>}
              {pending.map((question) => (
                <PendingCard
                  key={question._id}
                  question={question}
                  draft={answers.draftOf(question._id)}
                  busy={answers.isSending(question._id)}
                  onChange={(changes) => answers.edit(question._id, changes)}
                  onSend={() => answers.submit(question)}
                />
              ))}
              {answered.length > 0 && (
                <Collapsible
                  title={
                    showsAnswered
                      ? t('aiQuestions.hideAnswered')
                      : t('aiQuestions.showAnswered', { count: answered.length })
                  }
                  open={showsAnswered}
                  onChange={setShowsAnswered}
                >
                  {answered.map((question) => (
                    <AnsweredCard key={question._id} question={question} />
                  ))}
                </Collapsible>
              )}
            </>
          );
        }}
      </AsyncPart>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  subtitle: { ...TYPOGRAPHY.body, color: COLORS.textSecondary },
  questions: { gap: SPACING.lg },
});
