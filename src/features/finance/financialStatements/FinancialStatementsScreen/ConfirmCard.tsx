/*
 * Takes a picked spreadsheet, proposes a year for it and uploads both together. The year found in
 * the file name fills the field and stays at hand for comparison, so a differing entry brings up a
 * warning. Submitting passes the form's check, then the sender from useSendOnce, and ends with the
 * parent's callbacks. The card does not hold the file itself: changing or dropping it is up to the
 * parent.
 */
import { StyleSheet, Text, View } from 'react-native';
import { financialStatementAPI, type FinancialStatement } from '@/api/financialStatement';
import type { FilePart } from '@/api/multipart';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { NumberField } from '@/kit/fields/NumberField';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import { Icon } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { LiveRegion } from '@/kit/LiveRegion';
import { Notice } from '@/kit/Notice';
import { yearFromFileName } from './year';

/**
 * What one upload consists of. The year and file name are also what a stored statement is compared
 * with.
 */
interface Upload {
  uri: string;
  fileName: string;
  year: number;
}

interface Props {
  file: FilePart;
  onChange: () => void;
  onCancel: () => void;
  onDone: () => void;
  /** Opens the draft that was made of the file. */
  onOpen: (statementId: string) => void;
}

/** Asks for the year of an income statement before its file is uploaded. */
export function ConfirmCard({ file, onChange, onCancel, onDone, onOpen }: Props) {
  const { t } = useTranslation('adminOps');
  // May be missing, in which case the form starts with the current year and the hint says that
  // none was found.
  const detected = yearFromFileName(file.name);
  const send = useSendOnce({
    kind: 'income statement',
    send: ({ uri, fileName, year }: Upload) => financialStatementAPI.upload(uri, fileName, year),
    recordIn: ({ statement }) => statement,
    list: () => financialStatementAPI.getAll(),
    // The same file sent for another year is another statement.
    isSame: (made, sent) => made.year === sent.year && made.fileName === sent.fileName,
    madeAt: ({ createdAt }) => createdAt,
    nameOf: ({ fileName, year }) => `${fileName}, ${year}`,
  });
  // The year is null while the field is empty. The initial value is worked out from the file this
  // card was mounted with.
  const form = useForm<{ year: number | null }, FinancialStatement | undefined>(
    () => ({ year: detected ?? new Date().getFullYear() }),
    {
      // False means that the field is fine. Null and 0 are refused along with years out of range:
      // 2000 and 2100 pass, 1999 and 2101 do not.
      check: ({ year }) => ({
        year: !(year && year >= 2000 && year <= 2100) && t('financialStatements.upload.yearRequired'),
      }),
      // The assertion on the year relies on the check above, which refuses null.
      send: ({ year }) => send({ uri: file.uri, fileName: file.name, year: year! }),
      leave: false,
      about: () => file.name,
      show: 'dialog',
      failureTitle: t('financialStatements.upload.error'),
      failure: t('financialStatements.tryAgain'),
      done: onDone,
      // The result may be undefined, and then no draft is opened.
      whenInFront: (statement) => statement && onOpen(statement._id),
    },
  );
  const { year: typed } = form.values;

  // The warning does not block the upload: with 2024 in the file name and 2025 typed, both years
  // are named and the button still works. The live region is mounted even without a warning, so
  // that one appearing later can be announced. The button's title is trimmed because an empty year
  // may leave a space at its end.
  return (
    <Card title={t('financialStatements.confirmTitle')}>
      <View style={styles.file}>
        <Icon name="file-spreadsheet" color={COLORS.accent} />
        <Text numberOfLines={lineLimit(2)} style={styles.name}>
          {file.name}
        </Text>
      </View>
      <Text style={styles.hint}>
        {detected ? t('financialStatements.detectedYear', { year: detected }) : t('financialStatements.noDetectedYear')}
      </Text>
      <NumberField
        {...form.field('year')}
        label={t('financialStatements.yearLabel')}
        placeholder="2026"
        maxLength={4}
        required
      />
      <LiveRegion>
        {!!detected && !!typed && typed !== detected && (
          <Notice tone="warning" text={t('financialStatements.yearDiffers', { typed, detected })} />
        )}
      </LiveRegion>
      <Button
        title={t('financialStatements.processFile', { year: typed || '' }).trim()}
        accessibilityLabel={form.busy ? t('financialStatements.processing') : undefined}
        size="large"
        fullWidth
        loading={form.busy}
        onPress={form.submit}
      />
      <Button
        title={t('financialStatements.changeFile')}
        variant="outline"
        fullWidth
        disabled={form.busy}
        onPress={onChange}
      />
      <Button title={t('common.cancel')} variant="text" fullWidth disabled={form.busy} onPress={onCancel} />
    </Card>
  );
}

const styles = StyleSheet.create({
  file: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  name: { ...TYPOGRAPHY.label, flex: 1, color: COLORS.text },
  hint: TEXTS.small,
});
