/*
 * Answers requests about air conditioners, from staff under `/climate` and from residents under
 * `/free-run`. A route with an id first finds the device and checks what the person may do, then
 * changes the programme's `config` or `run`, and answers with a view built from the result. Runs
 * reach the device within the request, through `setRun` and `follow`, so a device that can't be
 * reached makes the request fail. A new `config` is only stored here; the hook that
 * `airConditioning` registers carries it out. Whether a run still counts depends on the current
 * window, so checks ask `runOf` and not `programme.run`.
 */
import type { ClimateAc, ClimateSlot, FreeRunAc } from '@/api/smartHome';
import {
  ADMINISTRATION,
  fail,
  flag,
  isAdministration,
  list,
  MINUTE,
  need,
  number,
  only,
  record,
  STAFF,
  text,
  timeOfDay,
  whole,
  type Call,
  type Me,
  type Routes,
  type Tools,
} from '../../domain';
import { mayNotBook } from '../reservations/records';
import { isTheirs } from '../reservations/view';
import { spaceTable } from '../spaces/records';
import { deviceCloud, deviceTable, type StoredDevice } from './devices';
import { airConditioning } from './air';
import type { StoredProgramme } from './programmes';

/**
 * In minutes. The message in `start` names the same four values, so change both together.
 */
const DURATIONS = [30, 60, 90, 120];
const MOST_SLOTS = 10;

/**
 * Fractions such as 22.5 are accepted: `follow` rounds them for the device, while the fan is
 * controlled by the exact value.
 */
const temperature = (value: unknown) => number(value, 'temperatura, de 16 a 30 °C', { min: 16, max: 30 });
const minutes = (value: unknown) => whole(value, 'minutos, de 0 a 180', { min: 0, max: 180 });

/**
 * Checks one slot of the schedule and drops repeated days. An end earlier than the start is
 * allowed and means the next day, as in 21:00 to 02:00; equal times are refused.
 */
function slot(value: unknown): ClimateSlot {
  const { days, start, end, targetTemp } = record(value, 'franja');
  const result = {
    days: [...new Set(list(days, (day) => whole(day, 'día', { min: 0, max: 6 }), 'días'))],
    start: timeOfDay(start),
    end: timeOfDay(end),
    targetTemp: temperature(targetTemp),
  };
  if (!result.days.length || result.start === result.end) fail(400, 'Revisa las franjas del horario.', 'INVALID');
  return result;
}

/** Routes for the programmes of air conditioners, and for runs: switching one on for a limited time. */
export function climate(tools: Tools): Routes {
  const { store, clock } = tools;
  const spaces = store.table(spaceTable);
  const devices = store.table(deviceTable);
  const cloud = deviceCloud(tools);
  // The call also registers the work done each minute and after changes. Make it once per server,
  // or devices would be followed twice and simulated rooms.
  const { programmeOf, areasOf, windowOf, bookedNow, follow, readingsOf } = airConditioning(tools);

  // Devices without `ac`, such as lamps, end here with 404. The code behind it relies on that, as
  // `readingsOf` reads `ac` without a check.
  const find = (id: string, user: Me) => {
    const device = cloud.needDevice(id, user);
    return device.ac ? device : fail(404, 'Este dispositivo no es un aire acondicionado.', 'NOT_FOUND');
  };
  /** The current run, if any. A reservation ends it when it begins. */
  const runOf = (programme: StoredProgramme) => (windowOf(programme)?.kind === 'manual' ? programme.run : undefined);
  // Tells only whether the run is the asking person's own, without giving away whose it is
  // otherwise.
  const runFor = (user: Me, programme: StoredProgramme) => {
    const run = runOf(programme);
    return run ? { targetTemp: run.targetTemp, until: run.until, mine: run.userId === user._id } : null;
  };

  const show = (device: StoredDevice, user: Me): ClimateAc => {
    const programme = programmeOf(device);
    const window = windowOf(programme);
    const areas = areasOf(programme);
    // Reckoned from the programme, not from the device's power, which `live` shows. A window
    // without a target temperature, as when a booking wants no cooling, counts as off.
    const isOn = device.online && !!window && window.targetTemp !== null;
    return {
      id: device._id,
      name: device.name,
      spaces: areas.map(({ _id, name }) => ({ id: _id, name })),
      config: { ...programme.config, spaceIds: areas.map(({ _id }) => _id) },
      state: {
        on: isOn,
        kind: isOn ? window.kind : undefined,
        windowEnd: isOn ? window.until : undefined,
        lastActions: programme.orders,
      },
      live: readingsOf(device),
      manual: runFor(user, programme),
    };
  };

  /** Changes a run and switches the device. If that fails, the former run stays. */
  function setRun(device: StoredDevice, run: StoredProgramme['run']) {
    const programme = programmeOf(device);
    const former = programme.run;
    // Has to come before `follow`, which reads the run from the programme to find the current
    // window. Without a run, that window may still be a reservation or the schedule, so stopping
    // doesn't always switch off.
    programme.run = run;
    try {
      follow(device);
    } catch (failure) {
      // Otherwise a run would be shown, and would block other people, although the device never
      // got the order.
      programme.run = former;
      throw failure;
    }
  }

  /** Starts a run. The same call again, after a lost response, changes nothing. */
  function start(device: StoredDevice, { user, body }: Call) {
    const targetTemp = temperature(body.targetTemp);
    const minutes = whole(body.minutes, 'minutos');
    if (!DURATIONS.includes(minutes)) fail(400, 'Elige 30, 60, 90 o 120 minutos.', 'INVALID');
    const run = runOf(programmeOf(device));
    if (run && run.userId !== user._id) fail(409, 'Otra persona lo encendió antes por un rato.', 'RUNNING');
    // Another length or temperature replaces the person's own run and counts from now: 60 minutes
    // asked for at 22:10 last until 23:10.
    if (run?.minutes === minutes && run.targetTemp === targetTemp) return;
    setRun(device, { targetTemp, minutes, until: clock.iso(minutes * MINUTE), userId: user._id });
  }
  // Keeps the end and the owner of the run. It doesn't check whose run it is: staff may change
  // anybody's, and for residents `findOwn` has to be called first.
  function change(device: StoredDevice, { body }: Call) {
    const targetTemp = temperature(body.targetTemp);
    const run = runOf(programmeOf(device));
    if (!run) fail(409, 'El aire ya no está encendido por un rato.', 'NOT_RUNNING');
    setRun(device, { ...run, targetTemp });
  }

  // From here on, for residents: they can use the air conditioners that the administration has opened for them
  // ("free run"), and change only their own runs.

  const mayRun = (user: Me) => isAdministration(user) || (user.unitIds.length > 0 && !mayNotBook(store, user));
  // The list of free runs passes lamps and sensors too. `findAc` comes first because `programmeOf`
  // adds an empty programme to a device that has none.
  const isOpen = (device: StoredDevice) => !!cloud.findAc(device._id) && programmeOf(device).config.freeRun;
  /** Whether a reservation keeps somebody from using it. Whoever booked can, unless it follows reservations. */
  const isTaken = (programme: StoredProgramme, user: Me) =>
    bookedNow(programme).some((booking) => programme.config.enabled || !isTheirs(booking, user));

  const showFree = (device: StoredDevice, user: Me): FreeRunAc => {
    const programme = programmeOf(device);
    const room = cloud.roomOf(device);
    return {
      id: device._id,
      area:
        areasOf(programme)
          .map(({ name }) => name)
          .join(', ') || undefined,
      name: device.name,
      roomTemp: room.temp,
      roomHum: room.hum,
      online: device.online,
      reserved: isTaken(programme, user),
      targetTemp: programme.config.targetTemp,
      manual: runFor(user, programme),
    };
  };
  // Checks only the person and the device. Whether a booking is in the way is left to the route
  // that starts a run.
  const findFree = ({ user, params }: Call) => {
    const device = find(params.id, user);
    need(mayRun(user) && isOpen(device), 'La administración no tiene abierto este aire para ti.');
    return device;
  };
  /** Somebody's current run stays theirs, even if the administration has closed the air conditioner since. */
  const isOwnRun = (device: StoredDevice, user: Me) =>
    !!cloud.findAc(device._id) && runOf(programmeOf(device))?.userId === user._id;
  const findOwn = (call: Call) => {
    const device = find(call.params.id, call.user);
    if (isOwnRun(device, call.user)) return device;
    // With no run at all, the rules for starting one apply. So stopping twice succeeds, and
    // changing a run that is over gets its 409 from `change`.
    need(!runOf(programmeOf(device)), 'Lo encendió otro vecino.');
    return findFree(call);
  };

  return {
    'GET /smart-home/climate': only(STAFF, ({ user }) => ({
      acs: devices
        .of(user.propertyId)
        .filter(({ _id }) => cloud.findAc(_id))
        .map((device) => show(device, user)),
    })),
    'GET /smart-home/climate/:id': only(STAFF, ({ user, params }) => ({ ac: show(find(params.id, user), user) })),
    'PUT /smart-home/climate/:id': only(ADMINISTRATION, ({ user, params, body }) => {
      const device = find(params.id, user);
      const programme = programmeOf(device);
      const spaceIds = [...new Set(list(body.spaceIds, (id) => spaces.need(text(id, 'área'), user)._id, 'áreas'))];
      const schedules = list(body.schedules, slot, 'franjas', MOST_SLOTS);
      const scheduleEnabled = flag(body.scheduleEnabled);
      if (scheduleEnabled && !schedules.length) fail(400, 'Agrega al menos una franja al horario.', 'INVALID');
      // Replaces the whole programme. The values are checked before the assignment, so a wrong one
      // leaves the former programme as it was. Without areas there are no reservations to follow,
      // so `enabled` then becomes false.
      programme.config = {
        spaceIds,
        enabled: flag(body.enabled) && spaceIds.length > 0,
        preMinutes: minutes(body.preMinutes),
        postMinutes: minutes(body.postMinutes),
        targetTemp: temperature(body.targetTemp),
        scheduleEnabled,
        schedules,
        hourlyOff: flag(body.hourlyOff),
        freeRun: flag(body.freeRun),
      };
      return { ac: show(device, user) };
    }),

    'POST /smart-home/climate/:id/run': only(STAFF, (call) => {
      const device = find(call.params.id, call.user);
      const programme = programmeOf(device);
      // Bookings block staff only if the programme follows reservations; residents are also kept
      // out by other people's bookings when it doesn't.
      needUnbooked(programme.config.enabled && bookedNow(programme).length > 0);
      start(device, call);
      return { ac: show(device, call.user) };
    }),
    'PATCH /smart-home/climate/:id/run': only(STAFF, (call) => {
      const device = find(call.params.id, call.user);
      change(device, call);
      return { ac: show(device, call.user) };
    }),
    'DELETE /smart-home/climate/:id/run': only(STAFF, ({ user, params }) => {
      const device = find(params.id, user);
      setRun(device, undefined);
      return { ac: show(device, user) };
    }),

    'GET /smart-home/free-run': ({ user, query }) => {
      const may = mayRun(user);
      // A person's own run is listed even if they may no longer start one, so that they can still
      // stop it.
      const open = devices.of(user.propertyId).filter((device) => (may && isOpen(device)) || isOwnRun(device, user));
      return query.summary ? { count: open.length } : { acs: open.map((device) => showFree(device, user)) };
    },
    'POST /smart-home/free-run/:id': (call) => {
      const device = findFree(call);
      needUnbooked(isTaken(programmeOf(device), call.user));
      start(device, call);
      return { ac: showFree(device, call.user) };
    },
    'PATCH /smart-home/free-run/:id': (call) => {
      const device = findOwn(call);
      change(device, call);
      return { ac: showFree(device, call.user) };
    },
    'DELETE /smart-home/free-run/:id': (call) => {
      const device = findOwn(call);
      setRun(device, undefined);
      return { ac: showFree(device, call.user) };
    },
  };
}

/**
 * Takes the finished answer because staff and residents are judged by different rules.
 */
function needUnbooked(isBooked: boolean) {
  if (isBooked) fail(409, 'El área está reservada ahora: el aire lo maneja la reserva.', 'RESERVED');
}
