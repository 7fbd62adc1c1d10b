/*
 * Lists the documents that came with the assembly and opens one in the file viewer when its row is
 * pressed. Managers also get a bin on each row and, until the assembly is final, a button that
 * mounts the upload sheet. The card keeps no copy of the list: after a deletion or an upload it
 * calls `onChanged`, and the new list arrives through the `assembly` prop.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { assemblyAPI, type Assembly, type AssemblyDocument } from '@/api/assembly';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { useAction } from '@/kit/forms/useAction';
import { Chevron, Icon } from '@/kit/Icon';
import { lineLimit } from '@/kit/layout/letters';
import { RemoveButton } from '@/kit/RemoveButton';
import { useAssemblyPermissions } from '../useAssemblyPermissions';
import { isFinal } from './detail';
import { DocumentSheet } from './DocumentSheet';

interface Props {
  assembly: Assembly;
  /**
   * Has to load the assembly again, since a deleted or added document changes here through the
   * props alone.
   */
  onChanged: () => unknown;
}

/** An assembly's documents. Managers attach and delete them. */
export function DocumentsCard({ assembly, onChanged }: Props) {
  const { t } = useTranslation('assemblies');
  const { canManage } = useAssemblyPermissions();
  // The sheet is mounted only while this is true, so its kind and label start afresh each time it
  // is opened.
  const [isAttaching, setAttaching] = useState(false);
  const assemblyId = assembly._id;
  // An assembly may come without the field, which then counts as an empty list and shows the empty
  // text.
  const documents = assembly.documents ?? [];
  const remove = useAction(({ _id }: AssemblyDocument) => assemblyAPI.deleteDocument(assemblyId, _id), {
    // Busy state is kept per document, so a running deletion disables the bin of its own row and
    // leaves the others usable.
    busyKey: ({ _id }) => _id,
    ask: () => ({
      title: t('detail.docDeleteTitle'),
      message: t('detail.docDeleteConfirm'),
      confirmText: t('common:delete'),
      destructive: true,
    }),
    repeatable: true,
    about: ({ name }) => name,
    success: t('detail.docDeleted'),
    failure: t('detail.docDeleteError'),
    done: onChanged,
  });
  // One viewer serves all rows: `open` is called from a row, while `files.viewer` has to be
  // rendered once in the card for it to appear.
  const files = useFileViewer();
  // GENERAL has no entry, so such a document is described by its label alone. `Partial` makes the
  // lookup of a kind without a text give undefined, which the filter below drops.
  const KINDS: Partial<Record<string, string>> = {
    CONVOCATION: t('detail.docKindConvocation'),
    POINT: t('detail.docKindPoint'),
  };

  return (
    <Card title={t('detail.documents')}>
      {!documents.length && <Text style={styles.text}>{t('detail.docEmpty')}</Text>}
      {documents.map((document) => {
        const { _id, name, kind, linkedLabel, url } = document;
        // Joins the kind's text and the label, leaving out what is missing and saying equal texts
        // once. With POINT shown as "Agenda item", the label "Budget" gives "Agenda item ·
        // Budget", the label "Agenda item" gives just "Agenda item", and a GENERAL document
        // without a label gives an empty string, for which no second line is drawn.
        const about = [...new Set([KINDS[kind], linkedLabel].filter(Boolean))].join(' · ');
        // The bin stands beside the pressable and not inside it, so that deleting doesn't also
        // open the document.
        return (
          <View key={_id} style={styles.row}>
            <Pressable
              role="link"
              aria-label={t('detail.docOpen', { name })}
              onPress={() => void files.open({ url, originalName: name })}
              style={({ pressed }) => [styles.open, pressed && styles.pressed]}
            >
              <Icon name="download" color={COLORS.accent} />
              <View style={styles.texts}>
                <Text numberOfLines={lineLimit(2)} style={styles.name}>
                  {name}
                </Text>
                {!!about && <Text style={styles.text}>{about}</Text>}
              </View>
              {!canManage && <Chevron />}
            </Pressable>
            {canManage && (
              <RemoveButton
                accessibilityLabel={t('detail.docDeleteA11y', { name })}
                disabled={remove.isBusy(_id)}
                onPress={() => remove.run(document)}
                style={styles.bin}
              />
            )}
          </View>
        );
      })}
      {canManage && !isFinal(assembly) && (
        <Button
          title={t('detail.docUpload')}
          icon="upload"
          variant="outline"
          fullWidth
          onPress={() => setAttaching(true)}
        />
      )}
      {files.viewer}
      {isAttaching && (
        <DocumentSheet assemblyId={assemblyId} onClose={() => setAttaching(false)} onAttached={onChanged} />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  text: TEXTS.small,
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  open: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: SPACING.md, minHeight: 48 },
  pressed: { opacity: 0.6 },
  texts: { flex: 1 },
  bin: { marginRight: -SPACING.md }, // the icon, not its touch area, ends at the card's padding
  name: { ...TYPOGRAPHY.body, fontFamily: FONTS.medium, color: COLORS.text },
});
