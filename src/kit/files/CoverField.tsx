/*
 * Lets a person choose between a usual picture and a photo of their own, as two tiles side by
 * side. The field keeps no state: `cover` decides which tile is outlined, and each choice goes to
 * `onCover`, so the parent has to pass the new cover back for anything to change. A picked photo
 * is only handed over here as a file part, not uploaded.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { FieldGroup } from '../fields/FieldGroup';
import { Icon } from '../Icon';
import { pickFiles } from './pickFiles';
import { Thumbnail } from './Thumbnail';

/**
 * `kind` tells the cases apart, and the address sits under a different key in each: `url` for the
 * stored picture, `uri` for a new one. `CoverField` relies on those keys.
 */
export type Cover<Usual extends string> =
  /** No picture of its own. */
  | { kind: Usual }
  /** The stored one. */
  | { kind: 'existing'; url: string }
  /** One that was picked, and isn't stored yet. */
  | ({ kind: 'new' } & FilePart);

interface Props<Usual extends string> {
  label: string;
  help: string;
  /**
   * With a `kind` that has no address, the usual tile is shown as chosen.
   */
  cover: Cover<Usual>;
  /** Never called with "existing". */
  onCover: (cover: Cover<Usual>) => void;
  /** The picture that is used unless one is chosen. */
  usual: { kind: Usual; label: string; picture: ReactNode };
  upload: string;
  change: string;
  /** The message if the app may not see the person's photos. */
  refused: string;
  disabled?: boolean;
}

/** A field for the cover of an event or announcement: a tile for the usual picture, and one for a chosen one. */
export function CoverField<Usual extends string>(props: Props<Usual>) {
  const { label, help, cover, onCover, usual, upload, change, refused, disabled } = props;
  // The address to show, or null for the usual picture. This one value also decides which tile is
  // outlined and whether the second one offers `upload` or `change`.
  const photo = 'uri' in cover ? cover.uri : 'url' in cover ? cover.url : null;
  const pick = async () => {
    // Takes the first file of the list; an empty list gives undefined. The crop is 16 to 9, and
    // `unnamed` is passed along as the name for a photo without one.
    const [file] = await pickFiles({ from: 'gallery', quality: 0.8, crop: [16, 9], unnamed: 'portada.jpg', refused });
    // Without a file the present cover stays as it is. The spread adds the `uri` by which the new
    // cover is recognised.
    if (file) onCover({ kind: 'new', ...file });
  };
  // The first tile is a radio that returns to the usual picture. The second is a plain button,
  // since a press opens the gallery even when its photo is already chosen.
  return (
    <FieldGroup label={label} help={help} role="group" layout={styles.row}>
      <Pressable
        role="radio"
        aria-checked={!photo}
        aria-label={usual.label}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => onCover({ kind: usual.kind })}
        style={({ pressed }) => [styles.tile, !photo && styles.chosen, (pressed || disabled) && styles.faint]}
      >
        <View style={styles.picture}>{usual.picture}</View>
        <Tag text={usual.label} />
      </Pressable>
      <Pressable
        role="button"
        aria-label={photo ? change : upload}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={() => void pick()}
        style={({ pressed }) => [
          styles.tile,
          photo ? styles.chosen : styles.empty,
          (pressed || disabled) && styles.faint,
        ]}
      >
        {photo ? (
          <>
            <View style={styles.picture}>
              <Thumbnail isPicture file={photo}>
                {null}
              </Thumbnail>
            </View>
            <Tag text={change} />
          </>
        ) : (
          <>
            <Icon name="image-plus" size={22} color={COLORS.accent} />
            <Text style={styles.upload}>{upload}</Text>
          </>
        )}
      </Pressable>
    </FieldGroup>
  );
}

/**
 * Lies over the picture at the bottom left, on a dark, partly transparent ground that keeps the
 * words readable on any photo.
 */
const Tag = ({ text }: { text: string }) => (
  <View style={styles.tag}>
    <Text style={styles.tagText}>{text}</Text>
  </View>
);

/**
 * `tile` has a transparent border as wide as the one of `chosen`, so choosing doesn't move the
 * content. `picture` fills the tile without adding to its height, and `overflow` clips it to the
 * round corners.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  tile: {
    flex: 1,
    minHeight: 84,
    alignItems: 'center',
    justifyContent: 'center',
    gap: SPACING.xs,
    borderRadius: RADIUS.md,
    borderWidth: 2,
    borderColor: 'transparent',
    backgroundColor: COLORS.surface,
    overflow: 'hidden',
  },
  chosen: { borderColor: COLORS.accent },
  empty: { borderWidth: 1.5, borderStyle: 'dashed', borderColor: COLORS.accentDark, backgroundColor: 'transparent' },
  faint: { opacity: 0.7 },
  picture: { ...StyleSheet.absoluteFill },
  upload: { fontFamily: FONTS.semiBold, fontSize: 13, color: COLORS.accent, textAlign: 'center' },
  tag: {
    position: 'absolute',
    left: 6,
    bottom: 6,
    maxWidth: '90%',
    paddingHorizontal: SPACING.sm,
    paddingVertical: 2,
    borderRadius: RADIUS.xs,
    backgroundColor: 'rgba(11, 15, 26, 0.75)',
  },
  tagText: { fontFamily: FONTS.bold, fontSize: 11, color: COLORS.text },
});
