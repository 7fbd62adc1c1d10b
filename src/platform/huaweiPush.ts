/** What we use of Huawei's kit. Parts of it can be missing, depending on the phone. */
export interface HuaweiPushKit {
  HmsPushInstanceId?: { getToken(scope: string): Promise<{ result?: string } | undefined> };
  HmsPushMessaging?: {
    setAutoInitEnabled?(enabled: boolean): Promise<unknown>;
    getInitialNotification?(): Promise<{ result?: unknown } | undefined>;
  };
  HmsPushEvent?: { onNotificationOpenedApp?(listener: (payload: unknown) => void): { remove?(): void } | undefined };
}

/** Throws where the build has no such kit: its native part stands in the Huawei distribution only. */
export const loadHuaweiPushKit = (): HuaweiPushKit => require('@hmscore/react-native-hms-push') as HuaweiPushKit;
