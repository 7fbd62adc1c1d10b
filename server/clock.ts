export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
const PANAMA = -5 * HOUR; // all year round

// Days are passed around as keys like "2026-03-11".
const noonOf = (day: string) => new Date(`${day}T12:00:00Z`);
const keyOf = (date: Date) => date.toISOString().slice(0, 10);

export const addDays = (day: string, days: number) => keyOf(new Date(noonOf(day).getTime() + days * DAY));
/** 31 January plus one month is the last day of February. */
export function addMonths(day: string, months: number): string {
  const date = noonOf(day);
  const wanted = date.getUTCDate();
  date.setUTCMonth(date.getUTCMonth() + months);
  if (date.getUTCDate() !== wanted) date.setUTCDate(0);
  return keyOf(date);
}
/** 0 is Sunday. */
export const weekdayOf = (day: string) => noonOf(day).getUTCDay();
/** The instant of a day and a time by Panama's wall clock: `instantAt('2026-03-11', '9:00')`. */
export const instantAt = (day: string, time: string) =>
  new Date(`${day}T${time.padStart(5, '0')}:00-05:00`).toISOString();
/** The instant so many minutes after another. */
export const later = (instant: string, minutes: number) =>
  new Date(Date.parse(instant) + minutes * MINUTE).toISOString();

/** Runs every job, also when one of them fails. */
export const runAll = (jobs: Set<() => void>) =>
  jobs.forEach((job) => {
    try {
      job();
    } catch (error) {
      console.error('A job failed:', error);
    }
  });

/** The server's time, which tests can move: nothing else in `server/` reads the machine's clock. */
export function createClock(start?: string | Date) {
  let shift = start ? new Date(start).getTime() - Date.now() : 0;
  const jobs = new Set<() => void>();
  const run = () => runAll(jobs);
  const timer = setInterval(run, MINUTE);
  timer.unref?.();

  const now = () => Date.now() + shift;
  const day = (offset = 0) => keyOf(new Date(now() + PANAMA + offset * DAY));
  return {
    /** Milliseconds since the epoch. */
    now,
    /** The instant as records carry it; `iso(2 * HOUR)` lies two hours ahead. */
    iso: (ahead = 0) => new Date(now() + ahead).toISOString(),
    /** Today's day key in Panama; `day(-1)` is yesterday's. */
    day,
    /** This month's, "2026-03"; `month(-1)` is the last one's. */
    month: (offset = 0) => addMonths(`${day().slice(0, 7)}-01`, offset).slice(0, 7),
    /** An instant by Panama's wall clock: `at(1, '18:00')` is tomorrow at six in the evening. */
    at: (offset: number, time: string) => instantAt(day(offset), time),
    /** The day key and the time of day in Panama of an instant. */
    dayOf: (instant: string) => keyOf(new Date(Date.parse(instant) + PANAMA)),
    timeOf: (instant: string) => new Date(Date.parse(instant) + PANAMA).toISOString().slice(11, 16),
    /** Runs a job every minute and after every move: reminders, things that expire. */
    eachMinute: (job: () => void) => void jobs.add(job),
    move(milliseconds: number) {
      shift += milliseconds;
      run();
    },
    set(instant: string | Date) {
      shift = new Date(instant).getTime() - Date.now();
      run();
    },
    stop: () => clearInterval(timer),
  };
}

export type Clock = ReturnType<typeof createClock>;
