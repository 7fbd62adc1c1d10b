/*
 * Shows a field's files with the controls to add, open, remove and retry them. `useFiles` does the
 * work: it gets the value and options, and gives back the files in each stage. Those are drawn in
 * a fixed order: the stored picture or the value, then running uploads, then failed ones.
 * Uploading and failed files are drawn from lists of their own, apart from `value`, so a form
 * learns of them only through `onUploading` and `onFailed`.
 */
import { useEffect, useImperativeHandle, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, Text, View, type ViewInstance } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '../Button';
import { ButtonRow } from '../ButtonRow';
import { fieldA11yLabel, FieldFrame, useHint, type FieldProps } from '../fields/FieldFrame';
import { passBy } from '../layout/scrolling';
import { LiveRegion } from '../LiveRegion';
import { useLatest } from '../useLatest';
import { AddTile } from './AddTile';
import { addressOf, isImageMedia, nameOf, type AnyFile } from './file';
import { FileChip } from './FileChip';
import { FileTile, TileButton } from './FileTile';
import { titleOf, type FileSource } from './pickFiles';
import { useFiles, type FilesOptions } from './useFiles';
import { useFileViewer } from './useFileViewer';

interface Props<T> extends Omit<FieldProps<readonly T[]>, 'onChange'>, FilesOptions<T> {
  /** Where files may come from: each gets a button. */
  ways: readonly FileSource[];
  /** For documents: shows the files below each other with their names, instead of as tiles. */
  asList?: boolean;
  /** Shows the buttons as tiles, too, after the files. */
  addsInGrid?: boolean;
  /** The stored picture, shown until another one is picked. It can only be replaced, not removed. */
  present?: AnyFile | null;
  /** The tiles' width and height. */
  size?: number;
  /**
   * `number` counts from 1, so the first file is 1, not 0.
   */
  removeLabel?: (file: T, number: number) => string;
  /** More `TileButton`s for a file's tile. */
  tileButtons?: (file: T, number: number) => ReactNode;
  isMarked?: (file: T) => boolean;
  /** Called when uploads begin, which includes reading the chosen files, and when the last one has ended. */
  onUploading?: (isUploading: boolean) => void;
  /** Called with whether uploads have failed. Those files stay visible, to be uploaded again or removed. */
  onFailed?: (hasFailed: boolean) => void;
}

const ICONS = { camera: 'camera', gallery: 'images', documents: 'paperclip' } as const;

/**
 * A field for files: those picked so far, and buttons to add more.
 *
 *     <FilesField label={t('photos')} max={5} ways={[{ from: 'camera' }, { from: 'gallery' }]} {...form.field('photos')} />
 *
 * The value is always a list. For a request with a single file, take the first: `photo: values.photos[0]`.
 */
export function FilesField<T extends AnyFile = FilePart>(props: Props<T>) {
  // What is left after both destructurings, such as `value` and `upload`, goes to `useFiles`. A
  // new prop that is only for display has to be taken out here as well.
  const { label, required, error, help, disabled, ref, style, testID, accessibilityLabel, ...rest } = props;
  const {
    ways,
    asList,
    addsInGrid,
    present,
    size,
    removeLabel,
    tileButtons,
    isMarked,
    onUploading,
    onFailed,
    ...options
  } = rest;
  // This default serves the counter and buttons below; `useFiles` gets the options without it.
  const { value, max = 1 } = options;
  const { t } = useTranslation('files');
  const { id, hint } = useHint(error, help);
  const { add, remove, uploading, failed, retry, drop, isReading, isFull } = useFiles(options);
  const { open, viewer } = useFileViewer();
  // The index of the way pressed last, so that only its button shows the spinner while files are
  // being read.
  const [pressed, setPressed] = useState(0);
  const group = useRef<ViewInstance>(null);
  useImperativeHandle(ref, () => passBy(group.current!), []);

  // Held in a ref, so that a parent passing a new function on each render doesn't set off the
  // effect. It runs after mounting, too, so the parent first hears the initial state.
  const tellUploading = useLatest(onUploading);
  // Reading counts only if an upload follows. Without `upload`, picked files never make the field
  // busy.
  const isUploading = uploading.length > 0 || (isReading && !!options.upload);
  useEffect(() => tellUploading.current?.(isUploading), [isUploading, tellUploading]);
  const tellFailed = useLatest(onFailed);
  const hasFailed = failed.length > 0;
  useEffect(() => tellFailed.current?.(hasFailed), [hasFailed, tellFailed]);

  // If no way can give a document or a video, each file is treated as a picture, even one whose
  // own data doesn't show it.
  const takesPictures = ways.every(({ from, kinds }) => from !== 'documents' && !kinds?.includes('video'));
  // One picked file is enough to hide the stored picture, and removing it brings the stored one
  // back.
  const old = value.length ? undefined : present;
  const renderFile = (file: T, index: number) => {
    const key = addressOf(file) ?? index;
    const name = nameOf(file);
    const isPicture = takesPictures || isImageMedia(file);
    // False for other files. Spreading false adds no props, so those can't be pressed and keep
    // their default label.
    const opening = isPicture && {
      label: t('openImage', { name }),
      onPress: () => void open(file, { isPicture }),
    };
    const removal = removeLabel?.(file, index + 1) ?? t('remove', { name });
    // Picked files are removed by their place in `value`; failed ones below are dropped by the
    // file itself, as they have no place there.
    const takeOut = () => remove(index);
    return asList ? (
      <FileChip key={key} file={file} {...opening} onRemove={takeOut} removeLabel={removal} disabled={disabled} />
    ) : (
      <FileTile key={key} file={file} isPicture={isPicture} size={size} marked={isMarked?.(file)} {...opening}>
        {tileButtons?.(file, index + 1)}
        <TileButton icon="x" label={removal} disabled={disabled} onPress={takeOut} />
      </FileTile>
    );
  };
  // Failed files get a remove button but no `onPress`, so they can't be opened.
  const renderFailed = (file: FilePart) => {
    const name = nameOf(file);
    const removal = t('remove', { name });
    const takeOut = () => drop(file);
    return asList ? (
      <FileChip key={file.uri} file={file} failed onRemove={takeOut} removeLabel={removal} disabled={disabled} />
    ) : (
      <FileTile key={file.uri} file={file} isPicture={takesPictures || isImageMedia(file)} size={size} failed>
        <TileButton icon="x" label={removal} disabled={disabled} onPress={takeOut} />
      </FileTile>
    );
  };
  // Serves both `ButtonRow` and `AddTile`. The latter has to set its own `size` after the spread,
  // or it would get "small" in place of a number.
  const buttonFor = (way: FileSource, index: number) => ({
    variant: 'outline' as const,
    size: 'small' as const,
    icon: ICONS[way.from],
    title: titleOf(way),
    accessibilityLabel: way.label,
    loading: isReading && pressed === index,
    disabled: disabled || isFull,
    onPress: () => {
      // Comes before `add`, so the spinner is already assigned to this button when reading begins.
      setPressed(index);
      void add(way);
    },
  });

  const Shape = asList ? FileChip : FileTile;
  // What happens to the buttons of a full field: with `max` 1 they go away; with `max` 5 a row of
  // buttons stays, disabled, while tiles in the grid go away.
  const mayAdd = !isFull || (max > 1 && !addsInGrid);
  // The counter needs a finite limit above 1, and gives way to a help text. With two files in
  // `value` and one still uploading, `used` is 2.
  const isCounted = max > 1 && max < Infinity && !help;
  const count = isCounted ? t('counter', { used: value.length, max }) : undefined;
  // `tabIndex` -1 lets code focus the group without making it a stop for the Tab key. The list is
  // left out when it would be empty, as it would still take up a gap. `LiveRegion` is rendered in
  // any case and only its content comes and goes.
  return (
    <FieldFrame label={label} required={required} error={error} help={help} id={id} count={count} style={style}>
      <View
        ref={group}
        role="group"
        aria-label={accessibilityLabel ?? fieldA11yLabel(label, required, '', t('common:field.requiredHint'))}
        {...hint}
        tabIndex={-1}
        testID={testID}
        style={styles.rows}
      >
        {(value.length > 0 || !!old || uploading.length > 0 || hasFailed || addsInGrid) && (
          <View style={asList ? styles.rows : styles.grid}>
            {!!old && <FileTile isPicture file={old} size={size} label={label} />}
            {value.map(renderFile)}
            {uploading.map((file) => (
              <Shape key={file.uri} file={file} size={size} uploading />
            ))}
            {failed.map(renderFailed)}
            {addsInGrid &&
              mayAdd &&
              ways.map((way, index) => (
                <AddTile key={index} {...buttonFor(way, index)} size={size} isWrong={!!error} />
              ))}
          </View>
        )}
        <LiveRegion>
          {hasFailed && (
            <View style={styles.failed}>
              <Text style={styles.said}>{t('notStored', { count: failed.length })}</Text>
              <Button
                title={t('storeAgain')}
                icon="refresh-cw"
                variant="text"
                size="small"
                disabled={disabled}
                onPress={retry}
              />
            </View>
          )}
        </LiveRegion>
        {!addsInGrid && mayAdd && <ButtonRow buttons={ways.map(buttonFor)} />}
      </View>
      {viewer}
    </FieldFrame>
  );
}

/**
 * `rows` spaces both the parts of the field and, with `asList`, the files among themselves.
 */
const styles = StyleSheet.create({
  rows: { gap: SPACING.sm },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  failed: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.sm },
  said: { ...TEXTS.small, color: COLORS.danger },
});
