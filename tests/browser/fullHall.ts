import type { Page } from 'playwright-core';
import { attendanceTable, pollTable, roomOf, voteTable } from '../../server/domains/assembly';
import type { startApp } from './app';

type App = Awaited<ReturnType<typeof startApp>>;

/** 500 more units are present at the assembly in progress, and the owner has voted for theirs. */
function fillHall({ store, building, people, units, clock }: App['server']) {
  const {
    _id: pollId,
    assemblyId,
    options,
  } = store.table(pollTable).find(({ title }) => title === 'Cambiar la bomba de agua')!;
  const userId = people.neighbor._id;
  const vote = (unitId: string) => store.table(voteTable).add({ pollId, unitId, optionId: options[0]._id, userId });
  const waiting = Array.from({ length: 500 }, (_, at) => {
    const { _id: unitId } = store.units.add({ propertyId: building._id, tower: 'C', number: `${at}`, area: 80 });
    const owned = { userId, unitId, propertyId: building._id };
    store.places.add({ ...owned, role: 'OWNER', status: 'APPROVED' });
    store.table(attendanceTable).add({ ...owned, assemblyId, isPresent: true, joinedAt: clock.iso() });
    return unitId;
  });
  for (const door of ['A-5B', 'B-2C', 'A-3C']) vote(units[door]._id);
  return { assemblyId, pollId, voteNext: () => void vote(waiting.pop()!) };
}

/** Presses the options in turn for so many seconds. Gives the median time from a press until it is rendered. */
async function pressAround(page: Page, seconds: number) {
  const options = page.getByRole('radiogroup').first().getByRole('radio');
  const times: number[] = [];
  for (let end = Date.now() + seconds * 1000; Date.now() < end; await page.waitForTimeout(100)) {
    const option = options.nth(times.length % 3);
    const time = option.evaluate(
      (element) =>
        new Promise<number>((resolve) => {
          const onClick = ({ timeStamp }: Event) =>
            requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
          element.addEventListener('click', onClick, { once: true, capture: true });
        }),
    );
    await option.click();
    times.push(await time);
  }
  return times.sort((a, b) => a - b)[times.length >> 1];
}

/**
 * Measures a vote with 500 people: for ten seconds a vote arrives every 100 ms, and every other response is late.
 * `quiet` and `busy` are the times of a press on an option, before and during that. `asked`: requests for the results
 * per second. `fellBack`: how often an older count replaced a newer one.
 */
export async function voteInFullHall({ server, open }: App, slowed: (page: Page) => Promise<void>) {
  const { assemblyId, pollId, voteNext } = fillHall(server);
  const page = await open({ as: 'owner' });
  await page.getByRole('tab').first().waitFor();
  await page.evaluate(`navigateTo('AssemblyLive', { assemblyId: '${assemblyId}' })`);
  await page.getByText(/^50\d presentes/).waitFor();
  await page.evaluate(`navigateTo('AssemblyPoll', { assemblyId: '${assemblyId}', pollId: '${pollId}' })`);
  await page.getByText('Parcial · en vivo').waitFor();

  let asked = 0;
  await page.route('**/results', async (route) => {
    const response = await route.fetch();
    if (++asked % 2) await new Promise((resolve) => setTimeout(resolve, 1500));
    await route.fulfill({ response });
  });
  await page.getByText(/^\d+ votos de/).evaluate((figure) => {
    const counts: number[] = [];
    Object.assign(globalThis, { counts });
    setInterval(() => {
      const count = parseInt(figure.textContent, 10);
      if (count !== counts.at(-1)) counts.push(count);
    }, 50);
  });
  await slowed(page);
  const quiet = await pressAround(page, 5);
  const voting = setInterval(() => {
    voteNext();
    server.emit(roomOf({ _id: assemblyId }), 'assembly:voteReceived', { pollId });
  }, 100);
  const busy = await pressAround(page, 10);
  clearInterval(voting);
  const perSecond = (asked - 1) / 10; // the first one is asked for at once
  await page.waitForTimeout(2500); // the last answer is late, too
  const counts = await page.evaluate(() => (globalThis as unknown as { counts: number[] }).counts);
  await page.context().close();
  return { quiet, busy, asked: perSecond, fellBack: counts.filter((count, at) => count < counts[at - 1]).length };
}
