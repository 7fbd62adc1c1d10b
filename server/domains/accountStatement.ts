/*
 * Stores a building's account statements and works out from the newest one what each unit owes
 * now. Other domains get debts through a lookup by unit, which the debts route uses too, so they
 * all see the same figures. Older statements serve only as history in the list.
 */
import type { AccountStatement, UnitDebt } from '../../src/api/records';
import { DAY, domain, MONTHS, newest, only, sum, table, type Store, type Stored } from '../domain';

/**
 * `Stored` doesn't reach into the objects of a list, so the rows are declared anew with `unitId`
 * as a plain id.
 */
export type StoredStatement = Omit<Stored<AccountStatement>, 'unitStatements'> & {
  propertyId: string;
  unitStatements: { unitId: string; customerName: string; totalDue: number }[];
};

export const statementTable = table<StoredStatement>(({ building, people, units, clock }) => {
  const statement = (monthsAgo: number, debts: [unit: string, name: string, due: number][]) => {
    const [year, month] = clock.day().split('-').map(Number);
    // A month below 0 rolls back into the year before: in January, two months ago is month -2,
    // November. 17:00 UTC is noon in Panama, so the day is the same in both.
    const first = new Date(Date.UTC(year, month - 1 - monthsAgo, 1, 17));
    const name = MONTHS[first.getUTCMonth()];
    return {
      propertyId: building._id,
      periodLabel: `${name.charAt(0).toUpperCase()}${name.slice(1)} ${first.getUTCFullYear()}`,
      uploadDate: new Date(first.getTime() + 2 * DAY).toISOString(),
      uploadedBy: people.admin._id,
      fileName: 'saldos.xlsx',
      grandTotal: sum(debts, ([, , due]) => due),
      totalUnitsWithDebt: debts.filter(([, , due]) => due > 0).length,
      unitStatements: debts.map(([unit, customerName, totalDue]) => ({
        unitId: units[unit]._id,
        customerName,
        totalDue,
      })),
    };
  };
  // The newer one decides: it totals 1524.5 and counts three units with debt, though it lists
  // four.
  return [
    statement(2, [
      ['B-1A', 'Joaquín De León', 708],
      ['A-2D', 'Lourdes Ábrego', 172],
    ]),
    statement(1, [
      ['B-1A', 'Joaquín De León', 944],
      ['A-2D', 'Lourdes Ábrego', 344],
      ['A-5A', 'Zuleika Córdoba', 236.5],
      ['B-1B', 'Nicolás Atencio', 0], // paid, and still on the accountant's list
    ]),
  ];
});

/**
 * What a building's units owe, by unit: lists, quorum and votes all ask here. Whoever isn't in it is up to date.
 * `debtsOf(store, propertyId).get(unitId)?.totalDue ?? 0`
 */
export function debtsOf(store: Store, propertyId: string): Map<string, UnitDebt> {
  // Statements aren't added up: B-1A owes 944, not 708 + 944. Without any statement, the map is
  // empty.
  const [latest] = newest(store.table(statementTable).of(propertyId), 'uploadDate');
  const owed = (latest?.unitStatements ?? []).filter(({ totalDue }) => totalDue > 0);
  return new Map(owed.map((each) => [each.unitId, each]));
}

/**
 * The list leaves out the rows by unit, so the board sees totals but not who owes them.
 */
export const accountStatement = domain(({ store, embed }) => {
  const statements = store.table(statementTable);
  return {
    'GET /account-statements': only(['ADMIN', 'BOARD', 'SUPER_ADMIN'], ({ user }) =>
      newest(statements.of(user.propertyId), 'uploadDate').map(({ unitStatements, ...each }) =>
        embed(each, 'uploadedBy'),
      ),
    ),
    'GET /account-statements/debts': only(['ADMIN', 'SUPER_ADMIN'], ({ user }) => ({
      debts: [...debtsOf(store, user.propertyId).values()],
    })),
  };
});
