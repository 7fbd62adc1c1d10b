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

/** What is shown, and the `ToastArea`s that could show it, the topmost last. */
interface Shown {
  toast: ToastRecord | null;
  banner: BannerRecord | null;
  areas: readonly string[];
  /** The heights of what is at the window's bottom, like bars with buttons: toasts appear above it. */
  floors: Readonly<Record<string, number>>;
}

const BANNER_DURATION = 6000;
/** How long, in ms, a banner is shown before the next one may replace it. */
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
/** Hides this toast, unless another one has replaced it. */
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
/** Whether there was time to read the current banner, if there is one. */
let bannerWasRead = true;

export function showBanner(title?: string, message?: string) {
  nextBanners.push({ title: title || 'Notificación', message: message ?? '' });
  if (bannerWasRead) hideBanner();
}

/** Hides the banner, and shows the next one if there is any. */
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

/** Shows toasts while the calling component is mounted. */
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

/** What a `ToastArea` has to show: everything if it is the topmost, else nothing. */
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

/** Keeps toasts above something of this height at the window's bottom, like buttons. */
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

/** Keeps toasts above a bar at the end of a screen. Returns the bar's `onLayout`. */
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

/** The height of a toast with two lines. */
export const TOAST_HEIGHT = letterRoom(40) + 2 * SPACING.lg;

/**
 * The space that a page adds below its last field, so that this can be scrolled clear of a toast with an error. It is 0
 * until the first error, which most pages never have. `below` is the distance between the page's end and the window's
 * edge. While `isOpen` is false, as for a closed sheet, it goes back to 0.
 */
export function useRoomForToast(below: number, isOpen = true): number {
  const [hasFailed, setFailed] = useState(false);
  if (hasFailed && !isOpen) setFailed(false);
  useInFront(
    useCallback(() => subscribe(() => isOpen && shown.toast?.variant === 'error' && setFailed(true)), [isOpen]),
  );
  return hasFailed ? TOAST_HEIGHT + Math.max(SPACING.sm, toastBottomOffset(0) - below) : 0;
}
