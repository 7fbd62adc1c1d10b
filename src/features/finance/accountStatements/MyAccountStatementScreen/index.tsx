/*
 * Decides whose statements to show, then loads and shows an owner's own. Those who look after the
 * building are redirected before anything is loaded; for others `OwnStatement` reads the status,
 * which picks one of the cards, and the published financial reports, of which it links one. The
 * status drives the whole screen through `AsyncScreen`, while the reports are an extra that may be
 * missing.
 */
import { accountStatementAPI, type MyAccountStatus } from '@/api/accountStatement';
import { ADMINISTRATION } from '@/api/enums';
import { financialStatementAPI } from '@/api/financialStatement';
import { idOf } from '@/api/refs';
import { useTranslation } from '@/i18n/text';
import { ListRow } from '@/kit/lists/ListRow';
import { RowGroup } from '@/kit/lists/RowGroup';
import { answerOf } from '@/kit/loading/asyncDataError';
import { AsyncScreen } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { useServerEvent } from '@/kit/loading/useServerEvent';
import { OwnUnit } from '@/kit/OwnUnit';
import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';
import { periodLabel } from '@/kit/values/periods';
import { useAuth } from '@/session/session';
import { Debt } from './Debt';
import { NoData, UpToDate } from './Standing';

/** Notifications and links open this. The administration and a board without units get the building's statements. */
export default function MyAccountStatementScreen(props: ScreenProps<'MyAccountStatement'>) {
  const { user, hasRole } = useAuth();
  // The unit matters for the board only: a board member with a unit sees their own statement,
  // while the administration is redirected with or without one.
  const seesBuilding = hasRole(ADMINISTRATION) || (hasRole(['BOARD']) && !idOf(user?.unitId));
  return seesBuilding ? <Redirect to="AccountStatements" /> : <OwnStatement {...props} />;
}

/** Having no statement yet is an answer, though the server may send it with an error's status. */
const readStatus = () =>
  accountStatementAPI.getMyStatus().catch((failure): MyAccountStatus => {
    // A failure that carries no answer gives `{}`, so `status` is undefined and the failure is
    // thrown on below.
    const { status, message } = answerOf<MyAccountStatus>(failure) ?? {};
    // Any other failure must stay one, or a lost connection would look like an owner without a
    // statement.
    if (status !== 'NO_DATA') throw failure;
    return { status, message };
  });

/** What an owner owes to the building, and where to pay it. */
function OwnStatement({ navigation }: ScreenProps<'MyAccountStatement'>) {
  const { t } = useTranslation('owner');
  const load = useAsyncData(readStatus, []);
  useServerEvent('notification', load.reloadQuietly); // a new statement is there, say
  // Starts as an empty list, so the report's row is simply absent until one has come. Only `load`
  // is handed to `AsyncScreen`, so a failure here doesn't hide the debt.
  const reports = useAsyncData(() => financialStatementAPI.getPublished(), [], { initial: [] });
  // Takes the first as it came; nothing here sorts them.
  const [latest] = reports.data;
  // Used by the button in `Debt` and by the row below, of which just one is shown: the row appears
  // for each status but `MOROSO`.
  const pay = () => navigation.navigate('PaymentNotices');
  // Replaces the refresh of `load` alone, so that one pull brings both up to date.
  const refresh = async () => void (await Promise.all([load.refresh(), reports.refresh()]));

  return (
    <AsyncScreen load={{ ...load, refresh }}>
      {(status) => (
        <>
          <OwnUnit />
          {status.status === 'NO_DATA' && <NoData status={status} />}
          {status.status === 'AL_DIA' && <UpToDate status={status} />}
          {status.status === 'MOROSO' && <Debt status={status} onPay={pay} />}
          {status.status !== 'MOROSO' && (
            <RowGroup>
              <ListRow
                icon="wallet"
                title={t('accountStatement.paymentTitle')}
                subtitle={t('accountStatement.paymentSubtitle')}
                accessibilityLabel={`${t('accountStatement.paymentTitle')}. ${t('accountStatement.paymentSubtitle')}`}
                onPress={pay}
              />
            </RowGroup>
          )}
          {latest && (
            <RowGroup>
              <ListRow
                icon="chart-column"
                title={t('financialReport.cardTitle')}
                subtitle={t('financialReport.cardSubtitle', { period: periodLabel(latest.closingMonth, latest.year) })}
                onPress={() => navigation.navigate('FinancialReport', { statementId: latest._id })}
              />
            </RowGroup>
          )}
        </>
      )}
    </AsyncScreen>
  );
}
