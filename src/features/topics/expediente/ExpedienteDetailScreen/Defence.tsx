/*
 * Shows the defence card of a measure in one of two shapes: a form while a defence can still be
 * submitted, or a read-only card. Submitting runs through `useForm`, which checks the text, asks
 * for confirmation and hands the request to `settle`. The form state lives above both shapes, so a
 * text being typed survives when a newer record turns the form into the card, and is then offered
 * through `Unsent`.
 */
import { StyleSheet, Text } from 'react-native';
import { expedienteAPI } from '@/api/expediente';
import type { FilePart } from '@/api/multipart';
import { TEXTS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Unsent } from '@/kit/conversation/Unsent';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FilesField } from '@/kit/files/FilesField';
import { isSame, useForm } from '@/kit/forms/useForm';
import { IconLine } from '@/kit/IconLine';
import { TimeToRespond } from '../TimeToRespond';
import { FileLink } from './FileLink';
import type { PartProps } from './useMeasure';

/** The owner's defence against a measure: the one that was submitted, or the form for it. */
export function Defence({ expediente, me, settle }: PartProps) {
  const { t } = useTranslation('expediente');
  const { status, descargo } = expediente;
  // The status alone doesn't bring up the form: in either of these two, a defence with a
  // `submittedAt` is shown read-only.
  const isOpen = status === 'EMITIDO' || status === 'DESCARGO';
  // Must stay above the first return: React needs the same hooks on every render, and the
  // read-only card still reads `values` and `dirty`.
  const { field, fill, values, dirty, busy, submit } = useForm(
    { text: '', files: [] as readonly FilePart[] },
    {
      // Blanks don't count as a text: three spaces trim to an empty string and yield the message,
      // whereas a real text yields `false`, no error.
      check: ({ text }) => ({ text: !text.trim() && t('detail.emptyDescargoBody') }),
      ask: () => ({
        title: t('detail.descargoConfirmTitle'),
        message: t('detail.descargoConfirmBody'),
        confirmText: t('detail.sendDescargo'),
        cancelText: t('detail.descargoConfirmCancel'),
      }),
      // The trimmed text is both sent and compared. With the raw one, a trailing space would keep
      // the test from recognising the defence in the record. One file at most goes along;
      // `files[0]` is undefined where none was picked.
      send: ({ text, files }) =>
        settle(
          expedienteAPI.submitDescargo(expediente._id, text.trim(), files[0]),
          ({ descargo }) => descargo?.text === text.trim(),
        ),
      about: () => expediente.title,
      // Whether it was late is read from the record that came back, not worked out here from the
      // deadline.
      done: ({ descargo }) =>
        toast.success(t(descargo?.late ? 'detail.descargoSentLateToast' : 'detail.descargoSentToast'), {
          duration: 5000,
        }),
      failure: t('detail.sendErrorTitle'),
      comesBack: true,
      // After a lost response, the submitted text may be this very one.
      changed: (now, saved) => !isSame(now, saved) && now.text.trim() !== descargo?.text,
    },
  );

  // The administration may fill in the form too; whoever isn't an owner gets an extra hint above
  // it.
  if (!descargo?.submittedAt && isOpen && (me.isOwner || me.isAdministration)) {
    return (
      <Card title={t('detail.descargoTitle')}>
        {!me.isOwner && <Text style={styles.detail}>{t('detail.adminDescargoHint')}</Text>}
        <TimeToRespond expediente={expediente} words="detail" />
        <Input
          {...field('text')}
          accessibilityLabel={t('detail.descargoTitle')}
          placeholder={t('detail.descargoPlaceholder')}
          multiline
          numberOfLines={10}
          autoCapitalize="sentences"
        />
        <FilesField
          {...field('files')}
          accessibilityLabel={t('detail.attachedFile')}
          asList
          replaces
          ways={[
            {
              from: 'gallery',
              title: t('detail.attachToDescargo'),
              unnamed: 'descargo.jpg',
              refused: t('detail.galleryPermission'),
              failed: t('detail.attachError'),
            },
          ]}
        />
        <Button title={t('detail.sendDescargo')} fullWidth loading={busy} onPress={submit} />
      </Card>
    );
  }
  // Reached once a defence is submitted, when the status is no longer open, or when the person may
  // not submit one. Without a submitted defence it says so.
  return (
    <Card title={t('detail.descargoTitle')}>
      {descargo?.submittedAt ? (
        <>
          {descargo.late && (
            <IconLine icon="triangle-alert" tone="warning">
              {t('detail.late')}
            </IconLine>
          )}
          <Text selectable style={styles.text}>
            {descargo.text}
          </Text>
          <FileLink isPicture path={descargo.fileUrl} />
          <Text style={styles.detail}>{t('detail.submittedOn', { date: formatDate(descargo.submittedAt) })}</Text>
        </>
      ) : (
        <Text style={styles.detail}>{t('detail.noDescargo')}</Text>
      )}
      {/* Somebody else was faster. */}
      {dirty && !busy && <Unsent {...values} onDiscard={() => fill({ text: '', files: [] })} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.plain,
  detail: TEXTS.small,
});
