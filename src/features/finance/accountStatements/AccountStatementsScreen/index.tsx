/*
 * Lists the uploaded months under a link to the financial statements. A single role check,
 * `uploads`, decides on the upload area, on the texts of an empty list and on whether the cards
 * can send notices. The statements live in `load`: an upload has them loaded again, while a sent
 * notice only changes the one it concerns.
 */
import { useState } from 'react';
import { accountStatementAPI } from '@/api/accountStatement';
import { ADMINISTRATION } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { AsyncList, ListTitle } from '@/kit/lists/AsyncList';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { StatementCard } from './StatementCard';
import { UploadCard } from './UploadCard';
import { useNotices } from './useNotices';

/** What the building's units owe, month by month. */
export default function AccountStatementsScreen({ navigation }: ScreenProps<'AccountStatements'>) {
  const { t } = useTranslation('adminOps');
  const uploads = useAuth().hasRole(ADMINISTRATION); // the board only reads them
  const [uploading, setUploading] = useState(false);
  // The initial empty array means that the `map` below has a list to work on even before the first
  // answer.
  const load = useAsyncData(accountStatementAPI.getAll, [], { initial: [] });
  // Writes the new marks over those of one statement and leaves the others untouched, without
  // another load. The updater works on the list as it is by then, so changes made during the
  // sending aren't lost. As a hook it runs for every role; only `uploads` decides whether the
  // cards get it.
  const notices = useNotices((id, marks) =>
    load.setData((all) => all.map((each) => (each._id === id ? { ...each, ...marks } : each))),
  );

  // Called as a function, not used as `<UploadArea />`: a component defined in here would be a new
  // type at each render, so React would mount `UploadCard` afresh and lose the chosen month. The
  // role is checked first, so a reader gets the hint whatever `uploading` says.
  const uploadArea = () => {
    if (!uploads) return <Notice text={t('statements.list.readOnlyHint')} />;
    if (uploading) return <UploadCard onUploaded={load.reloadQuietly} onClose={() => setUploading(false)} />;
    return (
      <Button
        title={t('statements.list.uploadButton')}
        icon="upload"
        size="large"
        fullWidth
        onPress={() => setUploading(true)}
      />
    );
  };
  // Gives the empty list its own upload label only while the form is closed, and only to those who
  // may upload.
  const startUpload = uploads && !uploading;

  return (
    <AsyncList
      load={load}
      skeleton="cards"
      header={
        <>
          <RowGroup>
            <ListRow
              icon="chart-column"
              title={t('financialStatements.entryTitle')}
              subtitle={t('financialStatements.entrySubtitle')}
              accessibilityLabel={t('financialStatements.entryTitle')}
              onPress={() => navigation.navigate('FinancialStatements')}
            />
          </RowGroup>
          {uploadArea()}
          <ListTitle>{t('statements.list.history')}</ListTitle>
        </>
      }
      empty={{
        icon: 'file-spreadsheet',
        title: t('statements.list.empty'),
        message: uploads ? t('statements.list.emptyMessage') : undefined,
        actionLabel: startUpload ? t('statements.list.uploadButton') : undefined,
        onAction: () => setUploading(true),
      }}
      renderItem={(statement) => (
        <StatementCard
          statement={statement}
          notices={uploads ? notices : undefined}
          onOpen={() => navigation.navigate('AccountStatementDetail', { statementId: statement._id })}
        />
      )}
    />
  );
}
