/*
 * Turns an accountant's yearly spreadsheet into a report for owners and the board. An upload goes
 * through `readSheet` and `readIncome`, whose result is stored as a draft; the administration can
 * then correct its month and notes, publish it or delete it. Reading one statement goes through
 * `readable`, which treats a draft as not found for anybody else. JSON answers pass through
 * `shown`, which removes the accounts and user ids, while the HTML page is built from the whole
 * record plus what owners owed at the time.
 */
import type { UserRole } from '@/api/enums';
import type { FinancialStatement } from '@/api/financialStatement';
import {
  ADMINISTRATION,
  anyText,
  changes,
  DAY,
  domain,
  fail,
  HOUR,
  isAdministration,
  MANAGERS,
  MONTHS,
  newest,
  only,
  readSheet,
  table,
  whole,
  type Me,
  type Store,
  type Stored,
} from '../../domain';
import { monthlyStatements } from '../accountStatement';
import { totalAging } from '../accountStatement/receivables';
import { demoIncome } from './demo';
import { readIncome, type Income } from './income';
import { reportPage } from './reportPage';

type StoredIncomeStatement = Stored<FinancialStatement> & {
  propertyId: string;
  uploadedBy: string;
  publishedBy?: string;
  income: Income;
};

/**
 * The examples run through `readIncome` like a real upload, so their warnings and closing month
 * are worked out, not written down. The few bills after the closing month make that month partial,
 * and the one before it is detected as the last complete one.
 */
export const incomeStatementTable = table<StoredIncomeStatement>(({ building, people, clock }) => {
  const statement = (monthsAgo: number) => {
    const [year, month] = clock.month(-monthsAgo).split('-').map(Number);
    // Places the upload some weeks after the month it closes: a statement for 3 months ago was
    // uploaded 2 * 30 = 60 days ago.
    const uploaded = clock.iso(-(monthsAgo - 1) * 30 * DAY);
    return {
      propertyId: building._id,
      year,
      uploadedBy: people.admin._id,
      fileName: `Estado de resultados ${year}.xlsx`,
      createdAt: uploaded,
      status: 'DRAFT',
      ...readIncome(demoIncome(year, month)),
    };
  };
  const published = (monthsAgo: number) => {
    const draft = statement(monthsAgo);
    return { ...draft, status: 'PUBLISHED', publishedAt: draft.createdAt, publishedBy: people.admin._id };
  };
  const adminNotes = 'La reparación de la bomba de agua se pagó en dos partes.\nEl fondo de imprevistos queda igual.';
  // Two published reports and a recent draft, so both states can be seen. The overriding fields
  // stand after the spread; before it, the copied dates would win.
  return [
    published(8),
    { ...published(3), adminNotes, publishedAt: clock.iso(-30 * HOUR) },
    { ...statement(2), createdAt: clock.iso(-2 * HOUR) },
  ];
});

/** Sorts by period, the latest first; of two for the same period, the later upload comes first. */
const byPeriod = (statements: readonly StoredIncomeStatement[]) =>
  newest(statements, 'createdAt').sort((a, b) => b.year - a.year || b.closingMonth - a.closingMonth);

/** The statements that owners and the board can read, the latest period first. */
export const publishedStatements = (store: Store, propertyId: string) =>
  byPeriod(store.table(incomeStatementTable).of(propertyId)).filter(({ status }) => status === 'PUBLISHED');

/**
 * Months count from 1 and `MONTHS` from 0, so closing month 2 of 2026 reads "febrero 2026". A 0
 * would find no name.
 */
export const incomePeriod = ({ year, closingMonth }: Pick<FinancialStatement, 'year' | 'closingMonth'>) =>
  `${MONTHS[closingMonth - 1]} ${year}`;

/** What owners owed in the report's closing month, or by the last account statement before it. */
function arrearsAt(store: Store, { propertyId, year, closingMonth }: StoredIncomeStatement) {
  // The months are compared as text, which follows the calendar only with two digits: "2026-02"
  // sorts before "2026-10", but "2026-2" would sort after it.
  const month = `${year}-${String(closingMonth).padStart(2, '0')}`;
  // Takes the first match, so it depends on `monthlyStatements` giving the latest month first. If
  // there is none that old, the result is undefined and the report gets no arrears.
  const statement = monthlyStatements(store, propertyId).find((each) => each.month <= month);
  // Accounts that owe nothing or have credit are left out, so one owner's credit doesn't lower
  // what others owe.
  return statement && { ...statement, aging: totalAging(statement.accounts.filter(({ totalDue }) => totalDue > 0)) };
}

const READERS: readonly UserRole[] = [...MANAGERS, 'OWNER'];

export const financialStatement = domain(({ store, clock, notify }) => {
  const statements = store.table(incomeStatementTable);
  const shown = ({ income, uploadedBy, publishedBy, ...statement }: StoredIncomeStatement) => statement;
  /** The statement, if this person can read it: drafts are only for the administration. */
  const readable = (user: Me, id: string) => {
    const statement = statements.need(id, user);
    if (statement.status === 'PUBLISHED' || isAdministration(user)) return statement;
    return fail(404, 'Este informe no está publicado.', 'NOT_FOUND');
  };

  return {
    'GET /financial-statements': only(READERS, ({ user }) => {
      // Owners and the board get published reports by period. The administration gets drafts too,
      // by upload date, so a new upload for an old period still comes first.
      if (!isAdministration(user)) return publishedStatements(store, user.propertyId).map(shown);
      return newest(statements.of(user.propertyId), 'createdAt').map(shown);
    }),
    'GET /financial-statements/published': only(READERS, ({ user }) =>
      publishedStatements(store, user.propertyId).map(shown),
    ),
    'GET /financial-statements/:id': only(READERS, ({ user, params }) => shown(readable(user, params.id))),
    'GET /financial-statements/:id/html': only(READERS, ({ user, params }) => {
      const statement = readable(user, params.id);
      const building = store.properties.get(statement.propertyId)?.name ?? '';
      return reportPage({ ...statement, building, arrears: arrearsAt(store, statement) });
    }),

    'POST /financial-statements/upload': only(ADMINISTRATION, async ({ user, body, fileToRead }) => {
      const year = whole(body.year, 'año', { min: 2000, max: 2100 });
      const file = fileToRead('file');
      // The file is read and checked before `add` runs, so a refused sheet leaves no draft behind.
      // The year comes from the form, not from the sheet.
      const statement = statements.add({
        propertyId: user.propertyId,
        year,
        uploadedBy: user._id,
        fileName: file?.name,
        status: 'DRAFT',
        ...readIncome(await readSheet(file)),
      });
      return { statement: shown(statement) };
    }),
    'PATCH /financial-statements/:id': only(ADMINISTRATION, ({ user, params, body }) => {
      const statement = statements.need(params.id, user);
      // Just these two fields have a reader here; the amounts themselves are corrected by
      // uploading a new file.
      const fields = changes<StoredIncomeStatement>(body, {
        closingMonth: (value) => whole(value, 'mes de cierre', { min: 1, max: 12 }),
        adminNotes: (value) => anyText(value, 'notas', 4000),
      });
      // A change without `closingMonth` falls back to the stored one, so notes can be edited after
      // publishing, and sending the same month again is harmless. On a published report for month
      // 2, sending 3 is refused.
      const isClosed =
        statement.status === 'PUBLISHED' && (fields.closingMonth ?? statement.closingMonth) !== statement.closingMonth;
      if (isClosed) fail(409, 'El mes de cierre de un informe publicado no se puede cambiar.', 'PUBLISHED');
      return { statement: shown(statements.change(statement, fields)) };
    }),
    /** Publishing again neither changes the date nor sends another notice. */
    'POST /financial-statements/:id/publish': only(ADMINISTRATION, ({ user, params }) => {
      const statement = statements.need(params.id, user);
      if (statement.status === 'PUBLISHED') return;
      // Nothing is awaited between the check above and this change, so of two requests at the same
      // time the second already finds PUBLISHED and sends no notice.
      statements.change(statement, { status: 'PUBLISHED', publishedAt: clock.iso(), publishedBy: user._id });
      notify(
        { property: user.propertyId, roles: ['OWNER', 'BOARD'] },
        {
          type: 'FINANCIAL_STATEMENT',
          title: 'Informe financiero publicado',
          message: `Ya puedes leer las cuentas del edificio hasta ${incomePeriod(statement)}.`,
          data: { screen: 'FinancialReport', financialStatementId: statement._id },
          preference: 'financial',
        },
        { except: user._id },
      );
    }),
    'DELETE /financial-statements/:id': only(ADMINISTRATION, ({ user, params }) => {
      // `need` looks the statement up for this user before it is removed. Published reports can be
      // deleted as well as drafts.
      statements.remove(statements.need(params.id, user));
    }),
  };
});
