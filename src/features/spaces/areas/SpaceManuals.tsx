/*
 * Shows an area's manuals as rows, each with a link that opens the file and a button that
 * downloads it. Both go through `openOutside`; the download differs in that its address is first
 * built from the same file address and a file name. `compact` changes only the heading and the
 * frame, not the rows.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Attachment } from '@/api/records';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { openOutside } from '@/kit/files/useFileViewer';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { buildDownloadUrl } from '@/kit/ImageLightbox';
import { lineLimit } from '@/kit/layout/letters';
import { mediaUrl } from '@/kit/values/media';

/**
 * Gives both openers a string even when `mediaUrl` returns nothing.
 */
const manualUrl = (stored?: string) => mediaUrl(stored) ?? '';

interface Props {
  manuals?: readonly Attachment[] | null;
  /** For the foot of a card in a list; else it has a heading, for a card of its own. */
  compact?: boolean;
}

/** The files on how to use an area, to open or download. */
export function SpaceManuals({ manuals, compact }: Props) {
  const { t } = useTranslation('reservations');
  // Null, undefined and an empty list render nothing at all, not even the heading, so callers
  // needn't check first.
  if (!manuals?.length) return null;
  return (
    <View style={[styles.manuals, compact && styles.compact]}>
      {compact ? <Text style={styles.label}>{t('manual.title')}</Text> : <Heading>{t('manual.title')}</Heading>}
      {manuals.map(({ _id, url, originalName }) => {
        // A file without a name is shown and read out under the general title. Its download gets
        // the fixed name "manual" instead, which doesn't change with the language.
        const name = originalName || t('manual.title');
        // The address serves as the key for an entry that has no id.
        return (
          <View key={_id ?? url} style={styles.row}>
            <Pressable
              role="link"
              aria-label={`${t('manual.open')}: ${name}`}
              onPress={() => void openOutside(manualUrl(url))}
              style={({ pressed }) => [styles.open, pressed && styles.pressed]}
            >
              <Icon name="file-text" size={18} color={COLORS.accent} />
              <Text numberOfLines={lineLimit(1)} style={styles.name}>
                {name}
              </Text>
            </Pressable>
            <IconButton
              icon="download"
              accessibilityLabel={`${t('manual.download')}: ${name}`}
              onPress={() => void openOutside(buildDownloadUrl(manualUrl(url), originalName || 'manual'))}
            />
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  manuals: { gap: SPACING.sm },
  compact: {
    marginTop: SPACING.md,
    paddingTop: SPACING.md,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: COLORS.border,
  },
  label: { ...TYPOGRAPHY.caption, color: COLORS.textSecondary, textTransform: 'uppercase' },
  row: { flexDirection: 'row', alignItems: 'center', gap: SPACING.sm },
  open: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: SPACING.sm, minHeight: 44 },
  pressed: { opacity: 0.6 },
  name: { ...TEXTS.plain, flexShrink: 1 },
});
