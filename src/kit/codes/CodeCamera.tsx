import { useCallback, useEffect, useRef, useState, type ReactNode } from 'react';
import { Linking, Platform, ScrollView, StyleSheet, Text, View, type StyleProp, type ViewStyle } from 'react-native';
import { CameraView, useCameraPermissions, type BarcodeScanningResult } from 'expo-camera';
import { DEVELOPMENT } from '@/config';
import { isCutOff } from '@/config/failures';
import { logSlip } from '@/config/log';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { text, useTranslation } from '@/i18n/text';
import { hasCamera, prepareCodeReading } from '@/platform/codeReading';
import { Button } from '../Button';
import { Card } from '../Card';
import { Heading } from '../Heading';
import { Icon, renderIcon, type IconSource } from '../Icon';
import { useAppReturn, useIsInFront } from '../layout/focus';
import { LiveRegion } from '../LiveRegion';
import { useLatest } from '../useLatest';

type CodeType = 'qr' | 'pdf417' | 'code128' | 'code39' | 'datamatrix';
export interface ScannedCode {
  type: string;
  text: string;
}

/** The camera sees a code many times a second: the same one is reported again after this time, in ms. */
const REPEAT_AFTER = 4000;

/** A browser that couldn't load its decoder tries again after this time. */
const TRY_AGAIN_AFTER = 2000;

let read: ((code: ScannedCode) => void) | null = null;

/** For development and tests: makes the open camera read this code. */
export function feedCode(code: ScannedCode) {
  if (DEVELOPMENT) read?.(code);
}
if (DEVELOPMENT && Platform.OS === 'web') Object.assign(globalThis, { feedCode });

interface Props {
  onCode: (code: ScannedCode) => void;
  /** False while a code is being processed: no other is read then. */
  active?: boolean;
  /** Reports a code each time it is seen, for a screen that decides itself when the same one counts again. */
  everySight?: boolean;
  types?: CodeType[];
  torch?: boolean;
  /** Shown until it is known whether the camera may be used. */
  waiting: string;
  /** Shown if it may not be used. The button asks for permission, unless it has an `onAction`. */
  access: {
    title: string;
    message: string;
    action: string;
    icon?: IconSource;
    onAction?: () => void;
    /** A second button, to go on without a camera. */
    instead?: { title: string; onPress: () => void };
  };
  /** What to do instead on a device without a camera. */
  noCamera?: string;
  /** Asks for the permission on opening, not only at the button. */
  askAtOnce?: boolean;
  /** Shown over the picture. A function gets whether there is a picture. */
  children?: ReactNode | ((hasCamera: boolean) => ReactNode);
  style?: StyleProp<ViewStyle>;
}

/** What is shown while a browser can't load its decoder. */
const NO_DECODER = {
  cutOff: { icon: 'wifi-off', text: 'common:states.errorMessage' },
  broken: { icon: 'triangle-alert', text: 'common:tryAgain' },
} as const;

/** Whether codes can be read yet. */
function useCodeReading() {
  const [state, setState] = useState<'preparing' | 'ready' | keyof typeof NO_DECODER>('preparing');
  useEffect(() => {
    let isOver = false;
    let timer: ReturnType<typeof setTimeout>;
    const prepare = async () => {
      const next = await prepareCodeReading().then(
        () => 'ready' as const,
        (failure) => {
          logSlip(failure);
          return isCutOff(failure) ? 'cutOff' : 'broken';
        },
      );
      if (isOver) return;
      setState(next);
      if (next !== 'ready') timer = setTimeout(prepare, TRY_AGAIN_AFTER);
    };
    void prepare();
    return () => {
      isOver = true;
      clearTimeout(timer);
    };
  }, []);
  return state;
}

/** The camera that reads codes. It is off while another screen lies in front. */
export function CodeCamera({ onCode, active = true, everySight, types = ['qr'], torch = false, ...rest }: Props) {
  const { waiting, access, noCamera, askAtOnce = false, children, style } = rest;
  const { t } = useTranslation('components');
  const [permission, ask, look] = useCameraPermissions();
  const [found, setFound] = useState<boolean>();
  const reading = useCodeReading();
  const inFront = useIsInFront();
  const last = useRef({ text: '', at: 0 });

  const latest = useLatest((code: ScannedCode) => {
    const repeated = code.text === last.current.text && Date.now() - last.current.at < REPEAT_AFTER;
    if (!active || (repeated && !everySight)) return;
    last.current = { text: code.text, at: Date.now() };
    onCode(code);
  });
  const take = useCallback((code: ScannedCode) => latest.current(code), [latest]);
  // On Android, `data` may be a summary for people: of a driving licence, say, without its single fields.
  const report = useCallback(({ type, data, raw = data }: BarcodeScanningResult) => take({ type, text: raw }), [take]);

  useEffect(() => {
    if (!inFront) return;
    read = take;
    return () => {
      if (read === take) read = null;
    };
  }, [inFront, take]);
  useEffect(() => void hasCamera().then(setFound), []);

  // Browsers always say that they would ask again, and then don't.
  const refused = Platform.OS === 'web' ? permission?.status === 'denied' : permission?.canAskAgain === false;
  // The person may have come back from the settings.
  useAppReturn(() => void (refused && look()));

  const mayAsk = found && permission && !permission.granted && permission.canAskAgain;
  const [asked, setAsked] = useState(false);
  useEffect(() => {
    if (askAtOnce && mayAsk && !asked) void ask().finally(() => setAsked(true));
  }, [askAtOnce, mayAsk, asked, ask]);

  // Once refused for good, the system doesn't ask any more: only its settings can allow it. But Android says so too
  // when it has only taken back a "this time", and would ask again.
  const allow = async () => {
    const { canAskAgain } = await ask();
    if (refused && !canAskAgain) await Linking.openSettings();
  };

  if (found === undefined || !permission || (askAtOnce && mayAsk && !asked)) {
    return (
      <View style={[styles.place, styles.centred, style]}>
        <Text style={styles.text}>{waiting}</Text>
      </View>
    );
  }
  if (found && !permission.granted) {
    return (
      <View style={[styles.place, style]}>
        <ScrollView contentContainerStyle={[styles.centred, styles.grow]}>
          <Card style={styles.card}>
            {renderIcon(access.icon ?? 'camera', COLORS.accent, 40)}
            <Heading style={styles.title}>{access.title}</Heading>
            <Text style={styles.text}>{access.message}</Text>
            <LiveRegion>
              {refused && Platform.OS === 'web' && <Text style={styles.text}>{t('camera.blocked')}</Text>}
            </LiveRegion>
            <Button size="large" title={access.action} onPress={access.onAction ?? allow} />
            {refused && access.onAction && (
              <Button
                variant="text"
                title={text(Platform.OS === 'web' ? 'common:states.retry' : 'files:settings')}
                onPress={allow}
              />
            )}
            {access.instead && <Button variant="outline" {...access.instead} />}
          </Card>
        </ScrollView>
      </View>
    );
  }
  const problem = found && (reading === 'cutOff' || reading === 'broken') && NO_DECODER[reading];
  const works = found && !problem;
  return (
    <View style={[styles.place, style]}>
      <LiveRegion style={[StyleSheet.absoluteFill, styles.centred]}>
        {!works && (
          <>
            <Icon name={problem ? problem.icon : 'camera-off'} size={48} color={COLORS.textSecondary} />
            <Text style={styles.text}>
              {problem ? text(problem.text) : [t('camera.none'), noCamera].filter(Boolean).join('\n')}
            </Text>
          </>
        )}
      </LiveRegion>
      {works && inFront && (
        <CameraView
          style={StyleSheet.absoluteFill}
          facing="back"
          enableTorch={torch}
          barcodeScannerSettings={{ barcodeTypes: types }}
          // Always set on Android, which restarts the camera when this comes or goes: `take` ignores codes then.
          onBarcodeScanned={(active && reading === 'ready') || Platform.OS === 'android' ? report : undefined}
        />
      )}
      {typeof children === 'function' ? children(works) : children}
    </View>
  );
}

const styles = StyleSheet.create({
  place: { flex: 1, backgroundColor: COLORS.background },
  grow: { flexGrow: 1 },
  centred: { alignItems: 'center', justifyContent: 'center', gap: SPACING.md, padding: SPACING.xl },
  card: { alignItems: 'center', gap: SPACING.md, width: '100%', maxWidth: 420 },
  title: { textAlign: 'center' },
  text: { ...TEXTS.quiet, textAlign: 'center' },
});
