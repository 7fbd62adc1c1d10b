/*
 * Opens a layer over the screen while there is an address and shows that picture with zoom
 * controls, a caption and a download button. Gestures and toolbar buttons both work on the one
 * view held by `useZoom`, and the picture's transform and the percentage are read from it.
 * Loading, shown and failed are tracked apart from the zoom: a failure swaps the picture for a
 * retry and takes the toolbar away, while the close button stays.
 */
import { useState } from 'react';
import { ActivityIndicator, Image, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '../Button';
import { IconButton } from '../IconButton';
import { Backdrop, Layer } from '../layout/Layer';
import { ErrorState } from '../loading/states';
import { openAddress } from '../routing/openAddress';
import { useZoom } from './useZoom';
import { buildDownloadUrl } from './zoom';

export { buildDownloadUrl, clampPan, clampZoom, MAX_ZOOM, MIN_ZOOM } from './zoom';

interface Props {
  /** The picture's address. Without one, the viewer is closed. */
  uri?: string | null;
  onClose: () => void;
  caption?: string | null;
  /** The name of the downloaded file. */
  fileName?: string;
  /** The close button's label for screen readers. */
  closeLabel?: string;
}

/**
 * Labels both the layer and the picture. An empty caption counts as none and falls through to the
 * file name.
 */
const nameOf = ({ caption, fileName }: Pick<Props, 'caption' | 'fileName'>) => caption || fileName || 'Imagen';

/** Shows one picture over the whole screen, to zoom into and to download. */
export const ImageLightbox = ({ uri, onClose, ...rest }: Props) => (
  <Layer visible={!!uri} onClose={onClose} label={nameOf(rest)}>
    {!!uri && <Viewer key={uri} uri={uri} onClose={onClose} {...rest} />}
  </Layer>
);

/**
 * Zooming out uses 1 / STEP, so one press undoes the other: 100% to 150% and back, unless a limit
 * cuts the step short.
 */
const STEP = 1.5;

/**
 * Mounted with the address as its key, so another picture starts loading with a fresh zoom and
 * state instead of taking over the last one's.
 */
function Viewer({ uri, onClose, caption, fileName, closeLabel }: Props & { uri: string }) {
  const { t } = useTranslation('components');
  const insets = useSafeAreaInsets();
  const window = useWindowDimensions();
  // Keeps room for the texts and toolbar, 30 more with a caption. In a window of 400 by 800 with a
  // caption and insets of 47 and 34, this gives 368 by 529. The height never drops below 100,
  // however low the window is.
  const frame = {
    width: Math.min(window.width - 32, 1100),
    height: Math.max(window.height - (caption ? 190 : 160) - insets.top - insets.bottom, 100),
  };
  // Gets the same frame that sizes the box and the picture, so the zoom is worked out for what is
  // on screen.
  const { view, zoom, fit, target, handlers } = useZoom(frame);
  // Retrying sets this to loading, which mounts a new picture in place of the error and so
  // requests the address again. The spinner lies over the picture, because the picture has to be
  // mounted to load at all.
  const [state, setState] = useState<'loading' | 'shown' | 'failed'>('loading');
  // The moves stand before the scale in the transform, so `x` and `y` are distances on the screen
  // and aren't multiplied by the zoom. The zoom buttons are disabled a little inside the limits,
  // at 1.001 and 4.999, so that a rounding remainder doesn't leave them active.
  const { scale, x, y } = view;

  return (
    <View style={[styles.screen, { paddingTop: insets.top, paddingBottom: insets.bottom }]}>
      <Backdrop onPress={onClose} />
      {/* Without the gestures after a failure: they would take presses of the retry button that slip a little. */}
      <View ref={target} {...(state !== 'failed' && handlers)} style={[styles.frame, frame]}>
        {state === 'failed' ? (
          <ErrorState error={null} onRetry={() => setState('loading')} />
        ) : (
          <Image
            source={{ uri }}
            resizeMode="contain"
            accessible
            aria-label={nameOf({ caption, fileName })}
            onLoad={() => setState('shown')}
            onError={() => setState('failed')}
            style={[frame, { transform: [{ translateX: x }, { translateY: y }, { scale }] }]}
          />
        )}
        {state === 'loading' && <ActivityIndicator color={COLORS.accent} size="large" style={styles.spinner} />}
      </View>

      {!!caption && (
        <Text numberOfLines={2} style={styles.caption}>
          {caption}
        </Text>
      )}
      {state !== 'failed' && (
        <>
          <Text style={styles.hint}>{t('lightbox.hintTouch')}</Text>
          <View style={styles.toolbar}>
            <IconButton
              icon="zoom-out"
              variant="ghost"
              accessibilityLabel={t('lightbox.zoomOut')}
              disabled={scale <= 1.001}
              onPress={() => zoom(1 / STEP)}
            />
            <Text accessibilityLiveRegion="polite" style={styles.scale}>
              {`${Math.round(scale * 100)}%`}
            </Text>
            <IconButton
              icon="zoom-in"
              variant="ghost"
              accessibilityLabel={t('lightbox.zoomIn')}
              disabled={scale >= 4.999}
              onPress={() => zoom(STEP)}
            />
            <IconButton icon="maximize" variant="ghost" accessibilityLabel={t('lightbox.fit')} onPress={fit} />
            {/* A file that was just picked is on the device already. */}
            {!/^(blob|content|data|file):/i.test(uri) && (
              <Button
                variant="text"
                icon="download"
                title={t('lightbox.download')}
                onPress={() => openAddress(buildDownloadUrl(uri, fileName))}
              />
            )}
          </View>
        </>
      )}
      <IconButton
        icon="x"
        accessibilityLabel={closeLabel ?? t('lightbox.close')}
        onPress={onClose}
        style={[styles.close, { top: insets.top + SPACING.sm }]}
      />
    </View>
  );
}

/**
 * The frame clips its content, otherwise an enlarged picture would spread over caption and
 * toolbar. The percentage has a minimum width, which keeps the buttons beside it from shifting
 * between 100% and 67% style changes in digits.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: 'rgba(5, 8, 15, 0.96)' },
  frame: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
  spinner: { position: 'absolute' },
  caption: { ...TEXTS.plain, textAlign: 'center', paddingHorizontal: SPACING.lg },
  hint: {
    ...TYPOGRAPHY.caption,
    color: COLORS.textSecondary,
    textAlign: 'center',
    marginTop: SPACING.xs,
    paddingHorizontal: SPACING.lg,
  },
  toolbar: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: SPACING.xs,
  },
  scale: { minWidth: 52, fontFamily: FONTS.semiBold, fontSize: 14, color: COLORS.text, textAlign: 'center' },
  close: { position: 'absolute', right: SPACING.lg },
});
