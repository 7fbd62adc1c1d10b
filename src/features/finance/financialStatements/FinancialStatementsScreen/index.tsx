/*
 * Lists the uploaded statements below a header that has two states: a button to pick a file, or
 * the card that confirms the picked one. The picked file is the only state held here, and setting
 * or clearing it switches the header. After an upload the file is cleared and the list reloaded,
 * and both a new draft and a pressed card open the same detail screen.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { financialStatementAPI } from '@/api/financialStatement';
import type { FilePart } from '@/api/multipart';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { pickFiles } from '@/kit/files/pickFiles';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { ConfirmCard } from './ConfirmCard';
import { StatementCard } from './StatementCard';

/** The building's income statements: uploaded as drafts, published as reports. */
export default function FinancialStatementsScreen({ navigation }: ScreenProps<'FinancialStatements'>) {
  const { t } = useTranslation('adminOps');
  const load = useAsyncData(financialStatementAPI.getAll, [], { initial: [] });
  const [file, setFile] = useState<FilePart>();
  const open = (statementId: string) => navigation.navigate('FinancialStatementDetail', { statementId });
  const pickFile = async () => {
    // Only the first file is used. If nothing was picked the state stays as it is, so giving up
    // while changing a file keeps the former one.
    const [picked] = await pickFiles({ from: 'documents', kinds: ['xlsx', 'xls'], unnamed: 'estado-resultado.xlsx' });
    if (picked) setFile(picked);
  };

  // The card is keyed by the file's address, so another file mounts a new card. Without that, the
  // form would keep the year that was proposed for the former file.
  return (
    <AsyncList
      load={load}
      skeleton="cards"
      hasFields
      header={
        <>
          <Text style={styles.intro}>{t('financialStatements.intro')}</Text>
          {file ? (
            <ConfirmCard
              key={file.uri}
              file={file}
              onChange={pickFile}
              onCancel={() => setFile(undefined)}
              onDone={() => {
                // Clearing the file removes the card and brings the upload button back. The reload
                // is not waited for, so the draft can be opened while the list is still being
                // refreshed.
                setFile(undefined);
                void load.reloadQuietly();
              }}
              onOpen={open}
            />
          ) : (
            <Button
              title={t('financialStatements.uploadButton')}
              icon="upload"
              size="large"
              fullWidth
              onPress={pickFile}
            />
          )}
          <ListTitle>{t('financialStatements.history')}</ListTitle>
        </>
      }
      empty={{
        icon: 'chart-column',
        title: t('financialStatements.empty'),
        message: t('financialStatements.emptyMessage'),
      }}
      renderItem={(statement) => <StatementCard statement={statement} onPress={() => open(statement._id)} />}
    />
  );
}

const styles = StyleSheet.create({ intro: TEXTS.quiet });
