import { NativeModules } from 'react-native';

/** What we use of Huawei's kit. Parts of it can be missing, depending on the phone. */
export interface HuaweiPushKit {
  HmsPushInstanceId?: { getToken(scope: string): Promise<{ result?: string } | undefined> };
  HmsPushMessaging?: {
    setAutoInitEnabled?(enabled: boolean): Promise<unknown>;
    getInitialNotification?(): Promise<{ result?: unknown } | undefined>;
  };
  HmsPushEvent?: { onNotificationOpenedApp?(listener: (payload: unknown) => void): { remove?(): void } | undefined };
}

/**
 * Throws where the build lacks the kit's native part. The package must not be loaded then: a module that fails while it
 * loads ends a release build, whoever catches the error.
 */
export function loadHuaweiPushKit(): HuaweiPushKit {
  if (!NativeModules.HmsPushInstanceId) throw new Error('The kit has no native part in this build');
  return require('@hmscore/react-native-hms-push') as HuaweiPushKit;
}
