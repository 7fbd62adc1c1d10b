import type { NotificationPreference } from '@/api/enums';
import type { Notification } from '@/api/notifications';
import type { Clock } from './clock';
import { demoNotices } from './demo/notices';
import { buildingOf, peopleThere, type Emit, type People } from './realtime';
import { table, type Person, type Store } from './store';

export type StoredNotice = Notification & { userId: string; propertyId?: string };
export const noticeTable = table<StoredNotice>(demoNotices);

/** A device belongs to whoever registered it last, for as long as that sign-in lasts. */
export const deviceTable = table<{
  _id: string;
  userId: string;
  session: string;
  pushToken: string;
  platform: string;
}>();

export interface Notice {
  type: string;
  /** What the app's counters know it by when it arrives live, if not by its type. */
  liveType?: string;
  title: string;
  message: string;
  /** Where it leads: `screen` and ids. */
  data?: Notification['data'] & Record<string, unknown>;
  /** The choice in the person's preferences that silences its push. */
  preference?: NotificationPreference;
}

export interface Mail {
  to: string;
  subject: string;
  text: string;
  link?: string;
  sentAt: string;
}

/** Tells people: in their inbox, on their screen, on their devices. */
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

  /** On a person's devices, unless they have switched this kind off. */
  const push = (person: Person, { preference, liveType, ...shown }: Notice) => {
    if (preference && person.notificationPreferences?.[preference] === false) return;
    for (const { pushToken, platform } of devices.where((device) => device.userId === person._id)) {
      // Devices are told of a vote under another name than the inbox.
      const data = shown.data?.focusVoteId ? { ...shown.data, voteId: shown.data.focusVoteId } : shown.data;
      pushes.push({ ...shown, data, pushToken, platform });
    }
  };

  return {
    outbox: { mails, pushes },
    /** For what has an inbox of its own, like messages: devices only. */
    push: (to: People, notice: Notice) => peopleThere(store, to).forEach((person) => push(person, notice)),
    mail: (to: string, subject: string, text: string, link?: string) =>
      void mails.push({ to, subject, text, link, sentAt: clock.iso() }),
    /**
     * People named with a building hear of it only while they belong to it: whoever isn't in yet is named alone.
     * `except`: whoever did it needs no notice of it.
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
