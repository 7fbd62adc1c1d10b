/*
 * Lists the assistant's documents, with uploading, deleting and refreshing. Uploads and deletions
 * don't edit the list themselves: when done they reload it quietly, so what is shown is what the
 * server holds. As long as a document waits to be read, the list is polled as well. Choosing a
 * file is a step of its own before the upload action, which receives the file as its argument.
 */
import { StyleSheet, Text, View } from 'react-native';
import { aiDocumentsAPI, type AIDocument } from '@/api/aiDocuments';
import type { FilePart } from '@/api/multipart';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button, WIDEST_BUTTON } from '@/kit/Button';
import { pickFiles } from '@/kit/files/pickFiles';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { AsyncList } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { usePolling } from '@/kit/loading/usePolling';
import { DocumentCard } from './DocumentCard';

const PROCESSING_POLL_MS = 10_000;
/**
 * Waiting documents count as well as those being read, or polling would stop before their turn
 * came.
 */
const isInProgress = ({ status }: AIDocument) => status === 'processing' || status === 'pending';

/**
 * An answer without a list becomes an empty one, so the code below can rely on an array.
 */
const listDocuments = async () => (await aiDocumentsAPI.list()).documents ?? [];

/** The documents from which the building's assistant answers. */
export default function AIDocumentsScreen() {
  const { t } = useTranslation('adminOps');
  const load = useAsyncData(listDocuments, [], { initial: [] });
  // The condition is worked out again at each render, so it turns false by itself once the last
  // document is indexed or has failed.
  usePolling(load.follow, PROCESSING_POLL_MS, load.data.some(isInProgress));

  const upload = useAction(
    ({ uri, name, type }: FilePart) => {
      // The ids from before the upload. With "rules.pdf" already listed, a second "rules.pdf"
      // can't be recognised by its name alone: only one whose id isn't in this set is the new one.
      const before = new Set(load.data.map(({ _id }) => _id));
      // Asks the server again, since `load.data` is still the list from before the upload.
      const isThere = async () => (await listDocuments()).some((each) => each.name === name && !before.has(each._id));
      return aiDocumentsAPI.uploadFile(uri, name, type).catch(afterLostAnswer(isThere));
    },
    {
      about: ({ name }) => name,
      failure: t('aiDocuments.alerts.uploadError'),
      success: t('aiDocuments.alerts.uploadedToast'),
      done: load.reloadQuietly,
    },
  );
  const choose = async () => {
    // Just the first file is taken, as the upload sends one at a time.
    const [file] = await pickFiles({
      from: 'documents',
      kinds: ['pdf', 'docx', 'txt', 'md'],
      megabytes: 10,
      unnamed: 'documento',
      tooLarge: { title: t('aiDocuments.alerts.tooLargeTitle'), message: t('aiDocuments.alerts.tooLargeMessage') },
      failed: t('aiDocuments.alerts.uploadError'),
    });
    // Without a usable file, for example when the chosen one is over 10 MB, `file` is undefined
    // and nothing is sent.
    if (file) void upload.run(file);
  };
  const remove = useAction(({ _id }: AIDocument) => aiDocumentsAPI.remove(_id), {
    // Busy is kept for each document id, so a deletion under way disables the button on its own
    // card and leaves the others usable.
    busyKey: ({ _id }) => _id,
    ask: ({ name }) => ({
      title: t('aiDocuments.alerts.deleteTitle'),
      message: t('aiDocuments.alerts.deleteMessage', { name }),
      confirmText: t('common.delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    failure: () => t('aiDocuments.alerts.deleteError'),
    success: t('aiDocuments.alerts.deleted'),
    done: load.reloadQuietly,
  });

  // The refresh button shows its spinner for later loads only: `loaded` leaves out the first one.
  // The upload button gets a spoken label while busy, to tell that a file is on its way.
  return (
    <AsyncList
      load={load}
      skeleton="cards"
      ownRefresh
      header={
        <>
          <Text style={styles.text}>{t('aiDocuments.subtitle')}</Text>
          <View style={styles.buttons}>
            <Button
              title={t('aiDocuments.uploadDocument')}
              icon="upload"
              accessibilityLabel={upload.busy ? t('aiDocuments.uploading') : undefined}
              loading={upload.busy}
              onPress={choose}
              style={styles.upload}
            />
            <Button
              title={t('aiDocuments.refresh')}
              icon="refresh-cw"
              variant="outline"
              loading={load.loaded && load.loading}
              onPress={load.reload}
              style={styles.refresh}
            />
          </View>
          <Text style={styles.hint}>{t('aiDocuments.hint')}</Text>
        </>
      }
      empty={{
        icon: 'file-text',
        title: t('aiDocuments.emptyTitle'),
        message: t('aiDocuments.empty'),
        actionLabel: t('aiDocuments.uploadDocument'),
        onAction: upload.busy ? undefined : choose, // one upload at a time
      }}
      renderItem={(document) => (
        <DocumentCard
          document={document}
          removing={remove.isBusy(document._id)}
          onRemove={() => void remove.run(document)}
        />
      )}
    />
  );
}

/**
 * On a shared line, spare width is split 99 to 1 in favour of the upload button, until `maxWidth`
 * caps it.
 */
const styles = StyleSheet.create({
  text: TEXTS.quiet,
  hint: TEXTS.small,
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: SPACING.md },
  // Side by side on a phone. With large letters "refresh" wraps, and only then fills its line.
  upload: { flexGrow: 99, maxWidth: WIDEST_BUTTON, paddingHorizontal: SPACING.md },
  refresh: { flexGrow: 1, maxWidth: WIDEST_BUTTON, paddingHorizontal: SPACING.md },
});
