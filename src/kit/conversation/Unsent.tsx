/*
 * Shows a draft's text and files inside a warning notice, with one button that copies the text and
 * one that calls `onDiscard`. It holds no state of its own: what it shows comes from the props, so
 * it stays until the parent stops rendering it.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { FilePart } from '@/api/multipart';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '../ButtonRow';
import { FileChip } from '../files/FileChip';
import { letterRoom } from '../layout/letters';
import { Notice } from '../Notice';
import { copyAndTell } from '../values/share';

interface Props {
  /** Why it can't be sent, unless that is said above it already. */
  why?: string;
  /**
   * Text of blanks only, such as two spaces, trims to an empty string, and then the discard button
   * stands alone. Otherwise the text is copied as given, untrimmed.
   */
  text: string;
  /**
   * Each `uri` is the React key of its chip, so it has to be unique in this list.
   */
  files: readonly FilePart[];
  onDiscard: () => void;
}

/** What the person was still writing when others closed the thread: they can copy it, until they discard it. */
export function Unsent({ why, text, files, onDiscard }: Props) {
  const { t } = useTranslation('components');
  const button = { size: 'small', variant: 'outline' } as const;
  return (
    <Notice tone="warning" icon={null} title={t('unsent.title')} text={why}>
      <ScrollView style={styles.written}>
        <Text selectable style={styles.text}>
          {text}
        </Text>
        <View style={styles.files}>
          {files.map((file) => (
            <FileChip key={file.uri} file={file} />
          ))}
        </View>
      </ScrollView>
      <ButtonRow
        buttons={[
          ...(text.trim()
            ? [{ ...button, icon: 'copy' as const, title: t('unsent.copy'), onPress: () => void copyAndTell(text) }]
            : []),
          { ...button, icon: 'trash', title: t('unsent.discard'), onPress: onDiscard },
        ]}
      />
    </Notice>
  );
}

const styles = StyleSheet.create({
  written: { flexGrow: 0, maxHeight: letterRoom(120), marginVertical: SPACING.xs },
  text: TEXTS.plain,
  files: { gap: SPACING.sm },
});
