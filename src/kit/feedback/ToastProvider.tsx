import { createContext, useCallback, useContext, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING } from '../../config/theme';
import { Icon } from '../Icon';
import { BottomToast } from './BottomToast';
import { useFade } from './useFade';

const BANNER_DURATION = 6000;

interface Banner {
  title: string;
  message: string;
}
type ShowToast = (title?: string, message?: string) => void;

const ToastContext = createContext<{ showToast: ShowToast }>({ showToast: () => undefined });
export const useToast = () => useContext(ToastContext);

/** The banner for live notices at the top, and the toasts at the bottom. */
export function ToastProvider({ children }: { children: ReactNode }) {
  const [banner, setBanner] = useState<Banner | null>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const hide = useCallback(() => {
    clearTimeout(timer.current);
    setBanner(null);
  }, []);
  const value = useMemo(
    () => ({
      showToast: (title?: string, message?: string) => {
        clearTimeout(timer.current);
        timer.current = setTimeout(hide, BANNER_DURATION);
        setBanner({ title: title || 'Notificación', message: message ?? '' });
      },
    }),
    [hide],
  );

  return (
    <ToastContext.Provider value={value}>
      {children}
      <TopBanner banner={banner} onPress={hide} />
      <BottomToast />
    </ToastContext.Provider>
  );
}

function TopBanner({ banner, onPress }: { banner: Banner | null; onPress: () => void }) {
  const { value, opacity } = useFade(banner, 220, 200);
  if (!value) return null;
  return (
    <View style={styles.area}>
      <Animated.View style={[styles.frame, { opacity }]}>
        <Pressable onPress={onPress} style={styles.card} accessibilityRole="alert" accessibilityLiveRegion="polite">
          <Icon name="bell" size={20} color={COLORS.accent} />
          <View style={styles.texts}>
            <Text style={styles.title} numberOfLines={1}>
              {value.title}
            </Text>
            {value.message ? (
              <Text style={styles.message} numberOfLines={3}>
                {value.message}
              </Text>
            ) : null}
          </View>
        </Pressable>
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: 50,
    left: SPACING.lg,
    right: SPACING.lg,
    alignItems: 'center',
    zIndex: 9999,
    elevation: 28,
    pointerEvents: 'box-none',
  },
  frame: { width: '100%', maxWidth: 480 },
  card: {
    flexDirection: 'row',
    gap: SPACING.md,
    padding: SPACING.lg,
    borderRadius: RADIUS.lg,
    borderWidth: 1,
    borderColor: COLORS.accent,
    backgroundColor: COLORS.surface,
    ...SHADOWS.large,
  },
  texts: { flex: 1, gap: 2 },
  title: { color: COLORS.text, fontFamily: FONTS.bold, fontSize: 15, lineHeight: 20 },
  message: { color: COLORS.textSecondary, fontFamily: FONTS.regular, fontSize: 14, lineHeight: 20 },
});
