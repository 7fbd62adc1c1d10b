/*
 * Asks for a month and a year, uploads a spreadsheet for them and reports what the server found.
 * Choosing a file starts the upload at once: `choose` passes it to `upload`, which adds the period
 * and calls `send`. After a success the card closes, the parent is told and a message shows the
 * result. The month, the year and the cancel button are locked meanwhile, so the period on screen
 * stays the one being sent.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { accountStatementAPI, type AccountStatement } from '@/api/accountStatement';
import type { FilePart } from '@/api/multipart';
import { logFailure } from '@/config/log';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { capital, formatCurrency } from '@/i18n/format';
import { useTranslation, type Translate } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { showMessage } from '@/kit/feedback';
import { Combo } from '@/kit/fields/Combo';
import { pickFiles } from '@/kit/files/pickFiles';
import { unlessOffline } from '@/kit/forms/unlessOffline';
import { useAction } from '@/kit/forms/useAction';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { letterRoom } from '@/kit/layout/letters';
import { MONTHS_LONG_ES, periodLabel } from '@/kit/values/periods';
import { defaultStatementPeriod } from '../statement';

/**
 * What one upload sends. The name and the period also serve to recognise it again in `isSame`;
 * `uri` doesn't, as it only says where the file lies on the device.
 */
interface Upload {
  uri: string;
  fileName: string;
  periodLabel: string;
}

/** What the server has found in the file, line by line. */
function resultOf(statement: AccountStatement, t: Translate<'adminOps'>): string {
  const { totalUnitsWithDebt, totalUnitsMatched, grandTotal, totalUnitsUnmatched = 0 } = statement;
  const lines = [
    t('statements.list.upload.resultHeader'),
    '',
    t('statements.list.upload.resultWithDebt', { count: totalUnitsWithDebt }),
    t('statements.list.upload.resultMatched', { count: totalUnitsMatched }),
    t('statements.list.upload.resultTotal', { total: formatCurrency(grandTotal) }),
  ];
  // Only a file with unmatched accounts gets this part: the count, then their ids on one line,
  // such as "A1, B2". The ids may be absent even when the count isn't 0.
  if (totalUnitsUnmatched > 0) {
    lines.push('', t('statements.list.upload.resultUnmatched', { count: totalUnitsUnmatched }));
    lines.push(statement.unmatchedCustomerIds?.join(', ') ?? '');
  }
  return lines.join('\n');
}

/**
 * Months count from 1 here, though the array counts from 0: the first gets '1', the last '12'. The
 * values are strings, like `month` in the state, which is turned back into a number only for
 * `periodLabel`.
 */
const MONTHS = MONTHS_LONG_ES.map((name, at) => ({ value: String(at + 1), label: capital(name) }));

interface Props {
  onUploaded: () => void;
  onClose: () => void;
}

/** Uploads what the units owe for a month: the accountant's spreadsheet. */
export function UploadCard({ onUploaded, onClose }: Props) {
  const { t } = useTranslation('adminOps');
  // The function runs at the first render only, so later renders don't undo what was chosen.
  const [{ month, year }, setPeriod] = useState(() => {
    const start = defaultStatementPeriod();
    return { month: String(start.month), year: String(start.year) };
  });
  // This year and the three before it: in 2030 that is 2030, 2029, 2028 and 2027. The year that
  // `defaultStatementPeriod` starts with has to be among them, or the field would have no option
  // for its value. Kept in the state, the list doesn't change while the card is open.
  const [years] = useState(() => {
    const thisYear = new Date().getFullYear();
    return [0, 1, 2, 3].map((ago) => ({ value: String(thisYear - ago), label: String(thisYear - ago) }));
  });
  // The server keeps it as the statement's name: in Spanish whatever the app's language.
  const period = periodLabel(Number(month), Number(year));

  // Besides the call itself, this tells the hook how to recognise a statement that has already
  // been made: where it is in the upload's answer, how to list those that exist, and how to
  // compare one with what was sent.
  const send = useSendOnce({
    kind: 'account statement',
    // The error is logged and thrown again. Without the `throw`, a failed upload would resolve to
    // undefined and look like a success from here on.
    send: ({ uri, fileName, periodLabel }: Upload) =>
      accountStatementAPI.upload(uri, fileName, periodLabel).catch((error) => {
        logFailure('Upload error:', error);
        throw error;
      }),
    recordIn: ({ statement }) => statement,
    list: () => accountStatementAPI.getAll(),
    // Both have to agree: the same file for another month is another upload, and so is a file of
    // another name for the same month.
    isSame: (made, sent) => made.periodLabel === sent.periodLabel && made.fileName === sent.fileName,
    madeAt: ({ uploadDate }) => uploadDate,
    nameOf: ({ fileName, periodLabel }) => `${fileName}, ${periodLabel}`,
  });
  const upload = useAction(({ uri, name }: FilePart) => send({ uri, fileName: name, periodLabel: period }), {
    about: ({ name }) => name,
    show: 'dialog',
    failureTitle: t('statements.list.upload.error'),
    failure: unlessOffline(t('statements.list.upload.errorMessage')),
    // The card goes first, then the parent is told, and the message comes last, so it appears over
    // the list and not over a finished form. Nothing waits for what `onUploaded` starts. Without a
    // statement the message has a title only.
    done: (statement) => {
      onClose();
      onUploaded();
      return showMessage(t('statements.list.upload.successTitle'), statement && resultOf(statement, t));
    },
  });
  // Takes the first file only. If none was chosen, `file` is undefined and the card stays as it
  // was, with the period kept.
  const choose = async () => {
    const [file] = await pickFiles({ from: 'documents', kinds: ['xlsx', 'xls'], unnamed: 'statement.xlsx' });
    if (file) await upload.run(file);
  };

  return (
    <Card title={t('statements.list.uploadCardTitle')}>
      <Text style={styles.label}>{t('statements.list.periodLabel')}</Text>
      <View style={styles.period}>
        <Combo
          label={t('statements.list.monthLabel')}
          options={MONTHS}
          value={month}
          disabled={upload.busy}
          onChange={(value) => setPeriod({ month: value, year })}
          style={[styles.month, { flexBasis: letterRoom(150) }]}
        />
        <Combo
          label={t('statements.list.yearLabel')}
          options={years}
          value={year}
          disabled={upload.busy}
          onChange={(value) => setPeriod({ month, year: value })}
          style={[styles.year, { flexBasis: letterRoom(100) }]}
        />
      </View>
      <Text style={styles.preview}>{t('statements.list.periodPreview', { period })}</Text>
      <Button
        title={t('statements.list.selectFile')}
        accessibilityLabel={upload.busy ? t('statements.list.processing') : undefined}
        icon="file-spreadsheet"
        size="large"
        fullWidth
        loading={upload.busy}
        onPress={choose}
      />
      <Button title={t('common.cancel')} variant="text" fullWidth disabled={upload.busy} onPress={onClose} />
    </Card>
  );
}

/**
 * On a shared row, the space beyond both basis widths is split 3 to 2: of 50 spare points the
 * month gets 30 and the year 20.
 */
const styles = StyleSheet.create({
  label: { ...TYPOGRAPHY.label, color: COLORS.textSecondary },
  period: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.md },
  month: { flexGrow: 3 },
  year: { flexGrow: 2 },
  preview: TEXTS.small,
});
