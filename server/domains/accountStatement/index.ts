/*
 * Turns uploaded receivables sheets into monthly statements, serves them to managers and owners,
 * and tells owners what their units owe. An upload is checked and parsed in full, then added
 * beside the earlier ones, so a correction doesn't overwrite what it corrects. Which one counts is
 * worked out at each read: the last upload of the latest month feeds the debts, an owner's status
 * and the reminder. A notice starts from a chosen statement, but goes out only if that is the one
 * that counts for its month. Months are kept as "YYYY-MM", so comparing them as text puts them in
 * time order.
 */
import type { AccountStatement, MyAccountStatus, StatementNotice } from '@/api/accountStatement';
import {
  ADMINISTRATION,
  capital,
  domain,
  fail,
  HOUR,
  instantAt,
  MANAGERS,
  money,
  MONTHS,
  newest,
  oneOf,
  only,
  readSheet,
  table,
  text,
  unitLabel,
  type Clock,
  type Store,
  type Stored,
} from '../../domain';
import { activityTable } from '../adminActivity/activities';
import { ownedUnit } from '../places';
import { demoReceivables } from './demo';
import { readReceivables, type Account } from './receivables';

type StoredStatement = Omit<Stored<AccountStatement>, 'unitStatements'> & {
  propertyId: string;
  /** "2026-02" */
  month: string;
  accounts: Account[];
};

/** "2026-02" → "Febrero 2026" */
const labelOf = (month: string) => capital(`${MONTHS[Number(month.slice(5)) - 1]} ${month.slice(0, 4)}`);

export const statementTable = table<StoredStatement>(({ building, people, units, clock }) => {
  const statement = (monthsAgo: number) => {
    const month = clock.month(-monthsAgo);
    return {
      propertyId: building._id,
      month,
      periodLabel: labelOf(month),
      uploadDate: instantAt(`${clock.month(1 - monthsAgo)}-04`, '10:20'),
      uploadedBy: people.admin._id,
      fileName: `Cuentas por cobrar ${month}.xlsx`,
      ...readReceivables(demoReceivables(clock, monthsAgo), Object.values(units), month),
    };
  };
  const [older, latest] = [statement(3), statement(2)]; // last month's is still to be uploaded
  return [
    { ...older, notifiedAllAt: older.uploadDate, notifiedDebtorsAt: older.uploadDate },
    { ...latest, notifiedAllAt: clock.iso(-HOUR) },
  ];
});

/** One statement per month, the latest month first. Of several for the same month, the one uploaded last counts. */
export function monthlyStatements(store: Store, propertyId: string): StoredStatement[] {
  const uploads = newest(store.table(statementTable).of(propertyId), 'uploadDate');
  // Reversed to oldest first, since a Map keeps the last value set for a key: of two February
  // uploads, one of 300 and then one of 250, the one of 250 stays.
  return newest([...new Map(uploads.reverse().map((each) => [each.month, each])).values()], 'month');
}

/**
 * What a building's units owe, by unit, for lists, quorum and votes. A unit that isn't in it owes nothing.
 * `debtsOf(store, propertyId).get(unitId)?.totalDue ?? 0`
 */
export const debtsOf = (store: Store, propertyId: string): Map<string, Account & { unitId: string }> =>
  debtsIn(monthlyStatements(store, propertyId)[0]);

/**
 * Accounts without a unit are dropped. With no statement at all, `new Map(undefined)` gives an
 * empty map, so every unit counts as owing nothing.
 */
const debtsIn = (statement?: StoredStatement) =>
  new Map(statement?.accounts.flatMap(({ unitId, ...each }) => (unitId ? [[unitId, { ...each, unitId }]] : [])));

/** The notice that tells an owner how their units stand: `noticeOf(store, statement)(unitIds)` */
export function noticeOf(store: Store, statement: StoredStatement) {
  // Built once here, so that the returned function can be called for one owner after another
  // without building the map again.
  const debts = debtsIn(statement);
  const standingOf = (unitId: string) => {
    const debt = debts.get(unitId);
    const standing = debt ? `saldo pendiente de ${money(debt.totalDue)}` : 'al día';
    return `${unitLabel(store.units.get(unitId))}: ${standing}`;
  };
  return (unitIds: readonly string[]) => ({
    title: `Estado de cuenta de ${statement.periodLabel}`,
    message: unitIds.map(standingOf).join('\n'),
  });
}

/**
 * Whether the administration is reminded to upload last month's statement: from the first of its reminder days on,
 * until there is one.
 */
export function isStatementDue(store: Store, clock: Clock, propertyId: string): boolean {
  // The default is only for a building without a setting: an empty list stays empty and turns the
  // reminder off below.
  const days = store.properties.get(propertyId)?.accountStatement?.reminderDays ?? [1, 15];
  const hasBegun = days.some((day) => day <= Number(clock.day().slice(8)));
  // With [15], February's statement is awaited on 4 April, and March's from 15 April on.
  const awaited = clock.month(hasBegun ? -1 : -2); // before the first of them, last month's reminder still holds
  const [latest] = monthlyStatements(store, propertyId);
  // The comparison is negated rather than turned into `<`: with no statement it is `undefined >=
  // awaited`, which is false, and the upload must then be due.
  return days.length > 0 && store.units.of(propertyId).length > 0 && !(latest?.month >= awaited);
}

/** "Febrero 2026" → "2026-02" */
function monthOf(label: string, clock: Clock): string {
  const [name, year] = label.toLowerCase().split(' ');
  const at = MONTHS.indexOf(name) + 1;
  // A label without a year leaves `year` undefined, which is tested as the text "undefined" and
  // refused, like an unknown month.
  if (!at || !/^20\d\d$/.test(year)) fail(400, 'Revisa este dato: período.', 'INVALID');
  const month = `${year}-${String(at).padStart(2, '0')}`;
  if (month > clock.month()) fail(400, `${labelOf(month)} todavía no llega: revisa el período.`, 'TOO_EARLY');
  return month;
}

export const accountStatement = domain(({ store, clock, embed, notify, mail, link }) => {
  const statements = store.table(statementTable);

  const summary = ({ accounts, month, ...each }: StoredStatement) => embed(each, 'uploadedBy');

  /** Each owner of units that a notice is about, with those units. */
  const ownersOf = (propertyId: string, isMeant: (unitId: string) => boolean) => {
    const places = store.places.of(propertyId).filter((place) => {
      const unitId = place.status === 'APPROVED' && ownedUnit(place);
      return !!unitId && isMeant(unitId);
    });
    return store.holdersOf(places).flatMap((person) => {
      if (!person.isActive) return [];
      // An owner of several units gets one entry with all of them, and so one notice instead of
      // several.
      const own = places.filter(({ userId }) => userId === person._id);
      return [{ person, unitIds: own.map(({ unitId }) => unitId!) }];
    });
  };

  return {
    'GET /account-statements': only(MANAGERS, ({ user }) =>
      newest(newest(statements.of(user.propertyId), 'uploadDate'), 'month').map(summary),
    ),
    'GET /account-statements/debts': only(ADMINISTRATION, ({ user }) => ({
      debts: [...debtsOf(store, user.propertyId).values()].map(({ unitId, totalDue, customerName }) => ({
        unitId,
        totalDue,
        customerName,
      })),
    })),
    /** The balance of the owner's current unit. */
    'GET /account-statements/my-status': ({ user }): MyAccountStatus => {
      const unitId = ownedUnit(user);
      if (!unitId) return { status: 'NO_DATA', message: 'El estado de cuenta es para el propietario de la unidad.' };
      const [latest] = monthlyStatements(store, user.propertyId);
      if (!latest) return { status: 'NO_DATA' };
      const { periodLabel, uploadDate } = latest;
      const debt = debtsIn(latest).get(unitId);
      // A unit that the list doesn't name, or whose items net to zero or less, has no entry here,
      // and that reads as paid up.
      if (!debt) return { status: 'AL_DIA', periodLabel, uploadDate };
      const { totalDue, aging, invoices } = debt;
      return { status: 'MOROSO', periodLabel, uploadDate, totalDue, aging, invoices };
    },
    'GET /account-statements/:id': only(MANAGERS, ({ user, params }) => {
      const statement = statements.need(params.id, user);
      return { ...summary(statement), unitStatements: statement.accounts.map((each) => embed(each, 'unitId')) };
    }),

    'POST /account-statements/upload': only(ADMINISTRATION, async ({ user, body, fileToRead }) => {
      const month = monthOf(text(body.periodLabel, 'período', 40), clock);
      const file = fileToRead('file');
      // Throws on a sheet that it can't use, before `add` is reached, so a refused upload leaves
      // the table as it was.
      const receivables = readReceivables(await readSheet(file), store.units.of(user.propertyId), month);
      const statement = statements.add({
        propertyId: user.propertyId,
        month,
        periodLabel: labelOf(month),
        uploadDate: clock.iso(),
        uploadedBy: user._id,
        fileName: file?.name,
        ...receivables,
      });
      return { statement: summary(statement) };
    }),
    /** Sends each owner the balance of their own units. */
    'POST /account-statements/:id/notify': only(ADMINISTRATION, ({ user, params, body }): StatementNotice => {
      const audience = oneOf(body.audience, ['ALL', 'DEBTORS'], 'destinatarios');
      const statement = statements.need(params.id, user);
      const { propertyId, periodLabel, month } = statement;
      // Can't be undefined: this statement is itself one of its month.
      const current = monthlyStatements(store, propertyId).find((each) => each.month === month)!;
      // Compares the objects themselves, so both lookups have to hand out the table's own records
      // and not copies. A replaced upload would tell owners a balance that has since been
      // corrected.
      if (current !== statement) {
        const total = money(current.grandTotal ?? 0);
        fail(409, `Ya hay una lista más reciente de ${periodLabel}, de ${total}: avisa con esa.`, 'REPLACED');
      }
      const [debts, notice] = [debtsIn(statement), noticeOf(store, statement)];
      const owners = ownersOf(propertyId, (unitId) => audience === 'ALL' || debts.has(unitId));
      for (const { person, unitIds } of owners) {
        const { title, message } = notice(unitIds);
        notify(
          { user: person._id, property: propertyId },
          { type: 'ACCOUNT_STATEMENT', title, message, preference: 'financial' },
        );
        if (person.email) mail(person.email, title, message, link('/ir/estado-cuenta'));
      }
      // Comes after the loop, so a failure while the notices are handed over leaves the date
      // unset. Both dates are read back from the same object below, which relies on `change`
      // updating it in place.
      statements.change(statement, { [audience === 'ALL' ? 'notifiedAllAt' : 'notifiedDebtorsAt']: clock.iso() });
      store.table(activityTable).add({
        propertyId,
        actorId: user._id,
        type: 'ACCOUNT_STATEMENT_NOTIFIED',
        meta: { periodLabel },
      });
      const { notifiedAllAt, notifiedDebtorsAt } = statement;
      // The Set under `units` is for units with two owners: they are in both owners' lists but
      // count once.
      return {
        notifiedAllAt: notifiedAllAt ?? undefined,
        notifiedDebtorsAt: notifiedDebtorsAt ?? undefined,
        owners: owners.length,
        units: new Set(owners.flatMap(({ unitIds }) => unitIds)).size,
      };
    }),
    'DELETE /account-statements/:id': only(ADMINISTRATION, ({ user, params }) => {
      statements.remove(statements.need(params.id, user));
    }),
  };
});
