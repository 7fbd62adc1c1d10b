import type { ComponentProps } from 'react';
import { NavigationContainer } from '@react-navigation/native';
import { idOf, roleOf } from '@/api/refs';
import { useAuth } from '@/session/session';
import { useKeptPages } from './keptPages';
import type { AppLinking } from './links';
import { navigationRef } from './ref';
import { navigationTheme } from './theme';

/** A navigator with this state opens its first screen and ignores the address, which was opened before. */
export const NO_ADDRESS = { routes: [] };

type Props = Omit<ComponentProps<typeof NavigationContainer<ReactNavigation.RootParamList>>, 'linking'>;

/** What the navigators before and after the sign-in have in common. Only one of them is mounted at a time. */
export function Container({ linking, ...props }: Props & { linking: AppLinking }) {
  const { user } = useAuth();
  const who = user ? [user._id, roleOf(user), idOf(user.propertyId), idOf(user.unitId)].join(' ') : '';
  return (
    <NavigationContainer
      ref={navigationRef}
      theme={navigationTheme}
      documentTitle={{ formatter: (options) => (options?.title ? `${options.title} · Telqa Home` : 'Telqa Home') }}
      linking={useKeptPages(linking, who)}
      {...props}
    />
  );
}

/**
 * Identifies a screen by the records that its parameters name, so that another record opens a screen of its own.
 * Otherwise a link would only change the parameters of the screen on top, and what was typed in one conversation would
 * be sent in another.
 */
export function idOfParams({ params }: { params?: object }): string | undefined {
  const ids = Object.entries<string | { _id?: string } | undefined>({ ...params })
    .filter(([name]) => !name.startsWith('focus'))
    .map(([name, value]) => (/(id|code|token)$/i.test(name) ? value : typeof value === 'object' && value?._id));
  // A record and its id, given together, are one.
  return [...new Set(ids.filter(Boolean))].join('/') || undefined;
}
