import type { NotificationPreference } from '@/api/enums';
import type { Notification } from '@/api/notifications';
import type { Clock } from './clock';
import { demoNotices } from './demo/notices';
import { buildingOf, peopleThere, type Emit, type People } from './realtime';
import { table, type Person, type Store } from './store';

export type StoredNotice = Notification & { userId: string; propertyId?: string };
export const noticeTable = table<StoredNotice>(demoNotices);

/** Where pushes go. A device belongs to whoever registered it last, until they sign out. */
export const deviceTable = table<{
  _id: string;
  userId: string;
  session: string;
  pushToken: string;
  platform: string;
}>();

interface Notice {
  type: string;
  /** The type in the live event, where the app's counters expect another one than the inbox. */
  liveType?: string;
  title: string;
  message: string;
  /** What it opens when tapped: `screen` and ids. */
  data?: Notification['data'] & Record<string, unknown>;
  /** The notification setting with which a person can switch off its push. */
  preference?: NotificationPreference;
}

interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
  sentAt: string;
}

/** Notifies people in their inbox, in the open app and by push. */
export function createNotices(store: Store, clock: Clock, emit: Emit) {
  const mails: Mail[] = [];
  const pushes: (Notice & { pushToken: string; platform: string })[] = [];
  const notices = store.table(noticeTable);
  const devices = store.table(deviceTable);

  /** Inboxes are paged by this time, so no two notices of a person share it. */
  const timeFor = (userId: string) => {
    const taken = new Set(notices.where((each) => each.userId === userId).map((each) => each.createdAt));
    let ahead = 0;
    while (taken.has(clock.iso(ahead))) ahead += 1;
    return clock.iso(ahead);
  };

  /** To a person's devices, unless they have switched off this kind. */
  const push = (person: Person, { preference, liveType, ...shown }: Notice) => {
    if (preference && person.notificationPreferences?.[preference] === false) return;
    for (const { pushToken, platform } of devices.where((device) => device.userId === person._id)) {
      // The app reads a vote's id from `voteId` in pushes, and from `focusVoteId` in the inbox.
      const data = shown.data?.focusVoteId ? { ...shown.data, voteId: shown.data.focusVoteId } : shown.data;
      pushes.push({ ...shown, data, pushToken, platform });
    }
  };

  return {
    outbox: { mails, pushes },
    /** Only to devices: for messages and whatever else has a list of its own besides the notifications. */
    push: (to: People, notice: Notice) => peopleThere(store, to).forEach((person) => push(person, notice)),
    mail: (to: string, subject: string, text: string, link?: string) =>
      void mails.push({ to, subject, text, link, sentAt: clock.iso() }),
    /**
     * With `property`, people get it only while they belong to that building: leave it out for whoever isn't in yet.
     * `except`: the id of whoever caused it and needs no notice.
     */
    notify(to: People, notice: Notice, { except }: { except?: string } = {}) {
      const propertyId = buildingOf(store, to);
      const { preference, liveType = notice.type, ...shown } = notice;
      for (const person of peopleThere(store, to)) {
        if (person._id === except) continue;
        const { userId, ...stored } = notices.add({
          ...shown,
          userId: person._id,
          propertyId,
          isRead: false,
          createdAt: timeFor(person._id),
        });
        const propertyName = store.properties.get(propertyId)?.name;
        emit({ user: userId }, 'notification', { ...stored, type: liveType, propertyName });
        push(person, notice);
      }
    },
  };
}

export type Notices = ReturnType<typeof createNotices>;
