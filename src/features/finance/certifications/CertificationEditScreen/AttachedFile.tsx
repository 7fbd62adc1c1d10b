/*
 * Shows the file of a certification and lets editors attach or replace it. A press on a button
 * goes through `choose`, which picks a file, then through `attach`, which uploads it and hands the
 * changed record to `onAttached`; the new file shows once the parent passes that record back in.
 * As long as there is no record, a hint takes the place of all this.
 */
import { StyleSheet, Text } from 'react-native';
import { certificationsAPI, type Certification } from '@/api/certifications';
import type { ProofFile } from '@/api/multipart';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { FieldGroup } from '@/kit/fields/FieldGroup';
import { scanOf } from '@/kit/files/file';
import { pickFiles, type FileSource } from '@/kit/files/pickFiles';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { replaceFile } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { ListRow } from '@/kit/lists/ListRow';

interface Props {
  /** Left out until the certification is created: a file needs one to be attached to. */
  record?: Certification;
  canEdit: boolean;
  /**
   * Gets the whole record with its new file, not just the file's fields.
   */
  onAttached: (record: Certification) => void;
}

/**
 * Gives `replaceFile` three things: the upload, a way to read the certification again, and the
 * field that tells its file. Reading again goes through the list, so the result is undefined if
 * the id is no longer in it.
 */
const upload = (id: string, file: ProofFile) =>
  replaceFile(
    async () => (await certificationsAPI.uploadFile(id, file)).certification,
    async () => (await certificationsAPI.list()).certifications?.find(({ _id }) => _id === id),
    (certification) => certification?.fileUrl,
  );

/** The certificate itself, as a file. Everybody can open it, editors can replace it. */
export function AttachedFile({ record, canEdit, onAttached }: Props) {
  const { t } = useTranslation('adminOps');
  const { open, viewer } = useFileViewer();
  const attach = useAction(upload, {
    // The key is the kind of file, so only the pressed button shows that it is loading, while
    // `attach.busy` disables both.
    busyKey: (_, { fileType }) => fileType,
    about: () => record?.name,
    success: t('certifications.edit.attached'),
    failure: () => t('certifications.edit.alerts.attachError'),
    // Takes only the two file fields from the answer and keeps the rest of `record`, so an upload
    // changes nothing else in what the parent holds.
    done: (stored) => record && stored && onAttached({ ...record, fileUrl: stored.fileUrl, fileType: stored.fileType }),
  });
  const choose = async (fileType: ProofFile['fileType'], way: FileSource) => {
    // Only the first file is used. If none was picked, `file` is undefined and nothing is
    // uploaded.
    const [file] = await pickFiles({ ...way, failed: t('certifications.edit.alerts.attachError') });
    // The kind comes from the button that was pressed, not from the file.
    if (file && record) await attach.run(record._id, { uri: file.uri, fileType });
  };

  const label = t('certifications.edit.attachedFile');
  // Must stay below the hooks: the record may appear while this is mounted, and React needs the
  // same hooks in the same order at each render.
  if (!record) {
    return (
      <FieldGroup role="group" label={label} layout={null}>
        <Text style={styles.text}>{t('certifications.edit.attachAfterSave')}</Text>
      </FieldGroup>
    );
  }
  // Without a file this is empty, which also turns the buttons' titles from replacing to adding.
  const scan = scanOf(record.fileUrl, record.fileType);
  const button = { variant: 'outline', size: 'small', disabled: attach.busy } as const;
  return (
    <FieldGroup role="group" label={label} layout={styles.file}>
      {scan ? (
        <ListRow
          icon={scan.isPdf ? 'file-text' : 'paperclip'}
          title={t('certifications.edit.viewFile')}
          onPress={() =>
            void open(scan.file, { isPicture: !scan.isPdf, failed: t('certifications.edit.alerts.openError') })
          }
          style={styles.link}
        />
      ) : (
        <Text style={styles.text}>{t('certifications.edit.noFile')}</Text>
      )}
      {canEdit && (
        <ButtonRow
          buttons={[
            {
              ...button,
              title: t(scan ? 'certifications.edit.replaceImage' : 'certifications.edit.image'),
              loading: attach.isBusy('image'),
              onPress: () =>
                void choose('image', {
                  from: 'gallery',
                  quality: 0.85,
                  refused: {
                    title: t('certifications.edit.alerts.permissionTitle'),
                    message: t('certifications.edit.alerts.permissionMessage'),
                  },
                }),
            },
            {
              ...button,
              title: t(scan ? 'certifications.edit.replacePdf' : 'certifications.edit.pdf'),
              loading: attach.isBusy('pdf'),
              onPress: () => void choose('pdf', { from: 'documents', kinds: ['pdf'] }),
            },
          ]}
        />
      )}
      {viewer}
    </FieldGroup>
  );
}

/**
 * The negative margin of `link` lets the row reach beyond the group by `SPACING.lg` on both sides.
 */
const styles = StyleSheet.create({
  text: TEXTS.quiet,
  file: { gap: SPACING.md },
  link: { marginHorizontal: -SPACING.lg },
});
