/*
 * Shows the camera with its controls and sends each identified code to its screen or to a sheet.
 * `useScanner` owns the step, while `document` chooses the sheet: null gives manual entry, a value
 * gives the walk-in form. Continuing from manual entry sets `document`, which swaps one sheet for
 * the other without leaving the step 'sheet'. Closing either one clears the document and arms the
 * camera again.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { CodeCamera } from '@/kit/codes/CodeCamera';
import { useBuildingUnits } from '@/kit/fields/UnitField';
import { IconButton } from '@/kit/IconButton';
import { useInFront } from '@/kit/layout/focus';
import type { ScreenProps } from '@/kit/routing/screens';
import type { IdentityDocument } from './identityDocument';
import { ManualEntrySheet } from './ManualEntrySheet';
import { ScanFrame } from './ScanFrame';
import { useScanner } from './useScanner';
import { WalkInSheet } from './WalkInSheet';

/** The guard's camera: passes, parcel codes and identity documents, each to where it belongs. */
export default function QRScannerScreen({ navigation }: ScreenProps<'Scanner'>) {
  const { t } = useTranslation('security');
  const { bottom } = useSafeAreaInsets();
  const [torch, setTorch] = useState(false);
  const [document, setDocument] = useState<IdentityDocument | null>(null);

  // By the time this runs the scanner has already moved on, to 'sheet' for a document and to
  // 'away' for the rest. Setting the document therefore just picks which sheet is shown.
  const { step, go, scan } = useScanner((found) => {
    if (found.kind === 'visit') navigation.navigate('VisitDetail', { visit: found.visit });
    else if (found.kind === 'package') navigation.navigate('PackageDetail', { package: found.package, fromScan: true });
    else if (found.kind === 'frequentVisitor') navigation.navigate('FrequentVisitorCheckIn', found.pass);
    else setDocument(found.document);
  });
  // Both calls are needed: a document left behind would make the next manual entry open the
  // previous visitor's form, and without `go` the step would stay at 'sheet' and the camera
  // inactive.
  const closeSheet = () => {
    setDocument(null);
    go('armed');
  };
  // Does nothing on arrival; the function it returns turns the torch off when another screen comes
  // in front. The empty dependency list keeps the callback the same from render to render.
  useInFront(useCallback(() => () => setTorch(false), []));
  // True for either sheet, so it is already set during manual entry, before the walk-in form that
  // uses the units appears.
  const units = useBuildingUnits(step === 'sheet');

  // The camera is active at 'armed' alone. At that step the bar offers manual entry; at 'away' and
  // 'told' it offers to scan again; at 'looking' and 'sheet' its place is empty, while the torch
  // button stays throughout. Without access to the camera, manual entry is still reachable through
  // `instead`.
  return (
    <View style={styles.screen}>
      <CodeCamera
        types={['qr', 'pdf417', 'code128', 'code39', 'datamatrix']}
        active={step === 'armed'}
        onCode={scan}
        everySight
        torch={torch}
        waiting={t('scanner.loadingCamera')}
        noCamera={t('scanner.noCamera')}
        access={{
          title: t('scanner.permissionTitle'),
          message: t('scanner.permissionText'),
          action: t('scanner.allowCamera'),
          instead: { title: t('scanner.manualEntry'), onPress: () => go('sheet') },
        }}
        style={styles.camera}
      >
        <ScanFrame processing={step === 'looking'} />
        <View style={styles.band}>
          <Text style={styles.text}>{t('scanner.scanSubtitle')}</Text>
        </View>
        {/* A single row, whatever the step: the bar keeps its height, and toasts above it never cover its buttons. */}
        <View style={[styles.band, styles.controls, { paddingBottom: SPACING.lg + bottom }]}>
          <View style={styles.grow}>
            {(step === 'away' || step === 'told') && (
              <Button title={t('common.scanAnother')} size="large" fullWidth onPress={() => go('armed')} />
            )}
            {step === 'armed' && (
              <Button
                title={t('scanner.manualEntry')}
                variant="outline"
                fullWidth
                onPress={() => go('sheet')}
                style={styles.solid}
              />
            )}
          </View>
          <IconButton
            icon={torch ? 'flashlight-off' : 'flashlight'}
            size="large"
            variant={torch ? 'filled' : 'default'}
            accessibilityLabel={t(torch ? 'scanner.torchOff' : 'scanner.torchOn')}
            onPress={() => setTorch(!torch)}
            style={styles.round}
          />
        </View>
      </CodeCamera>
      {step === 'sheet' &&
        (document ? (
          <WalkInSheet document={document} units={units} onClose={closeSheet} />
        ) : (
          <ManualEntrySheet onContinue={setDocument} onClose={closeSheet} />
        ))}
    </View>
  );
}

/**
 * `space-between` sends the two bands to the top and bottom edges; the scan frame is positioned
 * absolutely and takes no part in that. The bottom band adds the safe area to its padding, so with
 * an inset of 34 it gets `SPACING.lg` plus 34.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  camera: { justifyContent: 'space-between' },
  band: { alignItems: 'center', gap: SPACING.md, padding: SPACING.lg, backgroundColor: 'rgba(0, 0, 0, 0.6)' },
  controls: { flexDirection: 'row', justifyContent: 'center' },
  grow: { flex: 1, maxWidth: 480 },
  solid: { backgroundColor: COLORS.background }, // the picture behind it may be bright
  round: { borderRadius: RADIUS.full },
  text: { ...TEXTS.plain, textAlign: 'center' },
});
