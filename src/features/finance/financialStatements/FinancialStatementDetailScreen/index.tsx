/*
 * Puts one statement's facts, closing month, notes, report preview and deletion on a page, with
 * publishing in the footer. State and requests live in useReview; this component only hands its
 * values and actions to the controls. The controls are blocked according to the action that runs,
 * so that two changes do not overlap. A statement that could not be loaded gets an error page with
 * a way back.
 */
import { ActivityIndicator, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { DeleteButton } from '@/kit/DeleteButton';
import { Input } from '@/kit/fields/Input';
import { Heading } from '@/kit/Heading';
import { ScreenContainer } from '@/kit/layout/ScreenContainer';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { ErrorState } from '@/kit/loading/states';
import type { ScreenProps } from '@/kit/routing/screens';
import { FinancialReportView } from '../FinancialReportView';
import { isPublished } from '../status';
import { MonthPicker } from './MonthPicker';
import { StatementFacts } from './StatementFacts';
import { useReview } from './useReview';

/** An income statement's report is checked here before the owners see it. */
export default function FinancialStatementDetailScreen({ navigation, route }: ScreenProps<'FinancialStatementDetail'>) {
  const { t } = useTranslation('adminOps');
  const { height } = useWindowDimensions();
  // Going back is handed over because publishing and deleting both end the work on this page.
  const review = useReview(route.params.statementId, navigation.goBack);
  const { load, notes, write, isChanged, changeMonth, saveNotes, publish, remove, saving, busy } = review;
  // Read outside AsyncScreen as well, since the footer and the error page need it before or
  // without the loaded content.
  const statement = load.data?.statement;

  // During the first load there is no statement either, so the loading flag keeps the error from
  // flashing up. A reload that fails while a statement is there does not lead here.
  if (!statement && !load.loading) {
    return (
      <ScreenContainer>
        <ErrorState title={t('financialStatements.detail.loadError')} error={load.error} onRetry={load.reload} />
        <Button title={t('financialStatements.detail.back')} variant="text" onPress={navigation.goBack} />
      </ScreenContainer>
    );
  }
  // The publish button exists only for a loaded draft. It and the delete button show their own
  // progress and are blocked by the other actions, while the month and the notes are blocked by
  // any action. Locking the notes keeps the text on screen the same as the text being sent. Both
  // run calls pass the statement on, so the question and the success message can name its period.
  // The preview needs a fixed height, as the report fills its parent: 60 % of the window but at
  // least 360, so 480 for a window of 800 and 360 for one of 500.
  return (
    <AsyncScreen
      load={load}
      refreshable={false}
      footer={
        statement &&
        !isPublished(statement) && (
          <Button
            title={t('financialStatements.detail.publish')}
            icon="send"
            size="large"
            fullWidth
            loading={publish.busy}
            disabled={saving || remove.busy}
            onPress={() => publish.run(statement)}
          />
        )
      }
    >
      {({ statement, html }) => (
        <>
          <StatementFacts statement={statement} />
          <MonthPicker statement={statement} disabled={busy} onChange={changeMonth.run} />
          {saving && <ActivityIndicator color={COLORS.accent} />}
          <Input
            label={t('financialStatements.detail.notesLabel')}
            placeholder={t('financialStatements.detail.notesPlaceholder')}
            value={notes}
            onChange={write}
            disabled={busy}
            maxLength={4000}
            autoCapitalize="sentences"
            multiline
          />
          <Button
            title={t('financialStatements.detail.saveNotes')}
            variant="outline"
            fullWidth
            loading={saving}
            disabled={busy || !isChanged}
            onPress={saveNotes.run}
          />
          <Heading>{t('financialStatements.detail.preview')}</Heading>
          <View style={[styles.preview, { height: Math.max(360, Math.round(height * 0.6)) }]}>
            {html ? (
              <FinancialReportView html={html} />
            ) : (
              <ActivityIndicator color={COLORS.accent} style={styles.wait} />
            )}
          </View>
          <View style={styles.end}>
            <Text style={styles.help}>
              {t(`financialStatements.detail.${isPublished(statement) ? 'deleteHelpPublished' : 'deleteHelpDraft'}`)}
            </Text>
            <DeleteButton
              title={t('financialStatements.detail.delete')}
              loading={remove.busy}
              disabled={saving || publish.busy}
              onPress={() => remove.run(statement)}
            />
          </View>
        </>
      )}
    </AsyncScreen>
  );
}

/**
 * The hidden overflow clips the report to the rounded corners of its frame.
 */
const styles = StyleSheet.create({
  preview: { borderRadius: RADIUS.lg, borderWidth: 1, borderColor: COLORS.border, overflow: 'hidden' },
  wait: { flex: 1 },
  end: {
    gap: SPACING.md,
    paddingTop: SPACING.lg,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  help: TEXTS.small,
});
