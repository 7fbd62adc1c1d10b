import { useCallback, useEffect, useId, useState, useSyncExternalStore } from 'react';
import { AccessibilityInfo, type LayoutChangeEvent } from 'react-native';
import { SPACING } from '@/config/theme';
import { useBottomEdge } from '../layout/bottomEdge';
import { useInFront } from '../layout/focus';
import { letterRoom } from '../layout/letters';
import { setToastHandler, toastBottomOffset, type ToastRecord } from './toast';

export interface BannerRecord {
  title: string;
  message: string;
}

/** What is on screen, and the areas that could draw it: the screen's own and one in each layer above it. */
interface Shown {
  toast: ToastRecord | null;
  banner: BannerRecord | null;
  areas: readonly string[];
  /** How much of the window's bottom is taken, by what takes it: toasts stand above that. */
  floors: Readonly<Record<string, number>>;
}

const BANNER_DURATION = 6000;
/** A banner can be read for so long before the next one takes its place. */
const BANNER_LEAST = 2000;

let shown: Shown = { toast: null, banner: null, areas: [], floors: {} };
const timers: Partial<Record<'toast' | 'banner', ReturnType<typeof setTimeout>>> = {};
const readers = new Set<() => void>();

function update(change: Partial<Shown>) {
  shown = { ...shown, ...change };
  readers.forEach((read) => read());
}

export function hideToast() {
  clearTimeout(timers.toast);
  update({ toast: null });
}
/** Only this one: another may have taken its place. */
export const takeBackToast = (toast: ToastRecord | undefined) => toast && toast === shown.toast && hideToast();

function present(toast: ToastRecord) {
  clearTimeout(timers.toast);
  timers.toast = setTimeout(hideToast, toast.duration);
  update({ toast });
  try {
    AccessibilityInfo.announceForAccessibility(toast.message);
  } catch {
    // It is on screen all the same.
  }
}

let nextBanners: BannerRecord[] = [];
/** Whether the one on screen, if any, could be read by now. */
let bannerWasRead = true;

export function showBanner(title?: string, message?: string) {
  nextBanners.push({ title: title || 'Notificación', message: message ?? '' });
  if (bannerWasRead) hideBanner();
}

/** Makes room for the next one, if one waits. */
export function hideBanner() {
  clearTimeout(timers.banner);
  const [banner = null, ...others] = nextBanners;
  nextBanners = others;
  bannerWasRead = !banner;
  if (banner) timers.banner = setTimeout(releaseBanner, BANNER_LEAST);
  update({ banner });
}

function releaseBanner() {
  bannerWasRead = true;
  if (nextBanners.length) hideBanner();
  else timers.banner = setTimeout(hideBanner, BANNER_DURATION - BANNER_LEAST);
}

export function clearBanners() {
  nextBanners = [];
  hideBanner();
}

/** Takes toasts for as long as it is mounted. */
export function useToastRenderer() {
  useEffect(() => {
    const unregister = setToastHandler(present);
    return () => {
      unregister();
      hideToast();
      clearBanners();
    };
  }, []);
}

const subscribe = (read: () => void) => {
  readers.add(read);
  return () => void readers.delete(read);
};

/** What is on screen, for the area on top of all others; nothing for those beneath it. */
export function useShownOnTop(): Pick<Shown, 'toast' | 'banner'> & { floor: number } {
  const id = useId();
  const { areas, floors, toast, banner } = useSyncExternalStore(
    subscribe,
    () => shown,
    () => shown,
  );
  const floor = Math.max(0, ...Object.values(floors));
  useEffect(() => {
    update({ areas: [...shown.areas, id] });
    return () => update({ areas: shown.areas.filter((area) => area !== id) });
  }, [id]);
  return areas[areas.length - 1] === id ? { toast, banner, floor } : { toast: null, banner: null, floor };
}

/** For what takes so much of the window's bottom and is not to be covered by toasts: buttons, say. */
export function useToastFloor(height: number) {
  const id = useId();
  useInFront(
    useCallback(() => {
      update({ floors: { ...shown.floors, [id]: height } });
      return () => {
        const { [id]: own, ...floors } = shown.floors;
        update({ floors });
      };
    }, [id, height]),
  );
}

/** For a bar at the foot of a screen, above which toasts stand. Returns its `onLayout`. */
export function useBarBelowToasts(onHeight?: (height: number) => void) {
  const { inset, height } = useBottomEdge();
  const [ownHeight, setOwnHeight] = useState(0);
  useToastFloor(ownHeight + height - inset);
  return ({ nativeEvent }: LayoutChangeEvent) => {
    const measured = Math.round(nativeEvent.layout.height);
    setOwnHeight(measured);
    onHeight?.(measured);
  };
}

/** Of two lines. */
export const TOAST_HEIGHT = letterRoom(40) + 2 * SPACING.lg;

/**
 * How much room a page keeps below its last field, so that this can be scrolled clear of what a toast says of it. None
 * until the first failure: most pages are left without one. `below` is how far above the window's edge the page ends. What
 * is closed, like a sheet, begins anew when it opens.
 */
export function useRoomForToast(below: number, isOpen = true): number {
  const [hasFailed, setFailed] = useState(false);
  if (hasFailed && !isOpen) setFailed(false);
  useInFront(
    useCallback(() => subscribe(() => isOpen && shown.toast?.variant === 'error' && setFailed(true)), [isOpen]),
  );
  return hasFailed ? TOAST_HEIGHT + Math.max(SPACING.sm, toastBottomOffset(0) - below) : 0;
}
