import type { TappedNotification } from './notifications';

/** The web app gets its notices through the real-time channel only. */
export const notifications = {
  isAvailable: () => false,
  isAllowed: async (_options: { ask: boolean }) => false,
  getToken: async (_projectId: string): Promise<string> => '',
  prepareChannel: async () => undefined,
  onTap: (_listener: (tap: TappedNotification) => void): { remove(): void } => ({ remove: () => undefined }),
  getStartingTap: async (): Promise<TappedNotification | null> => null,
};
