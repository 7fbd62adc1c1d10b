import * as Device from 'expo-device';
import * as Notifications from 'expo-notifications';

/** A tapped notification, in the one shape in which every push service's taps reach the app. */
export interface TappedNotification {
  notification: {
    request: {
      identifier?: string;
      content: { data?: Record<string, unknown> | null; title?: string | null; body?: string | null };
    };
  };
}

/** What arrives while the app is open is shown like any other notification. Set once, at start. */
Notifications.setNotificationHandler({
  handleNotification: async () => ({
    shouldShowBanner: true,
    shouldShowList: true,
    shouldPlaySound: true,
    shouldSetBadge: true,
  }),
});

/** The push service of the ordinary distribution. */
export const notifications = {
  isAvailable: () => Device.isDevice,

  async isAllowed({ ask }: { ask: boolean }) {
    const { status } = await Notifications.getPermissionsAsync();
    return status === 'granted' || (ask && (await Notifications.requestPermissionsAsync()).status === 'granted');
  },

  getToken: async (projectId: string): Promise<string> =>
    (await Notifications.getExpoPushTokenAsync({ projectId })).data,

  async prepareChannel() {
    await Notifications.setNotificationChannelAsync('default', {
      name: 'default',
      importance: Notifications.AndroidImportance.MAX,
      vibrationPattern: [0, 250, 250, 250],
      lightColor: '#DFC291',
    });
  },

  onTap: (listener: (tap: TappedNotification) => void): { remove(): void } =>
    Notifications.addNotificationResponseReceivedListener((response) => listener(response as TappedNotification)),

  getStartingTap: async () => (await Notifications.getLastNotificationResponseAsync()) as TappedNotification | null,
};
