/*
 * Shows the photos of one executed step as a row of tiles that wraps. Each path takes one of three
 * ways: an address on a phone becomes a placeholder, one without a media url is left out, and the
 * rest become tiles that hand their path to `onOpen`. A single line of text below explains the
 * placeholders, however many there are.
 */
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { FileTile } from '@/kit/files/FileTile';
import { Icon } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { mediaUrl } from '@/kit/values/media';
import { isLocalPhoto } from './photos';

interface Props {
  paths: readonly string[];
  stepTitle: string;
  onOpen: (path: string) => void;
}

/**
 * Shared by tiles and placeholders, so that both take the same room in the grid.
 */
const SIZE = 72;

export function StepPhotos({ paths, stepTitle, onOpen }: Props) {
  const { t } = useTranslation('protocols');
  const notUploaded = t('executionDetail.photoNotUploaded');
  return (
    <View style={styles.block}>
      <IconLine icon="camera">{t('executionDetail.photosLabel')}</IconLine>
      <View style={styles.photos}>
        {paths.map((path, at) => {
          // Tested before `mediaUrl`, so a phone's address gets its placeholder whatever that
          // function would make of it.
          if (isLocalPhoto(path)) {
            return (
              <View key={at} accessible role="img" aria-label={notUploaded} style={styles.lost}>
                <Icon name="image-off" size={26} color={COLORS.textTertiary} />
              </View>
            );
          }
          // Skipped paths still count in the numbering: if the second of three is left out, the
          // others are announced as 1 and 3.
          if (!mediaUrl(path)) return null;
          const label = t('executionDetail.photoA11y', { number: at + 1, step: stepTitle });
          // The position is the key because the same path may occur twice.
          return <FileTile key={at} file={path} isPicture size={SIZE} label={label} onPress={() => onOpen(path)} />;
        })}
      </View>
      {paths.some(isLocalPhoto) && <Text style={styles.text}>{notUploaded}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: SPACING.sm },
  photos: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  lost: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surfaceLight,
  },
  text: TEXTS.small,
});
