/*
 * Draws one document as a card: name and description beside a remove button, then badges for
 * status, source, size and date, and the error text if reading it failed. Status and source are
 * first narrowed to values that the two tables hold, because the colour, the icon and the
 * translation key all depend on them. The card keeps no state of its own: the parent deletes the
 * document and sets `removing` meanwhile, which disables the button.
 */
import { StyleSheet, View } from 'react-native';
import type { AIDocument } from '@/api/aiDocuments';
import { SPACING } from '@/config/theme';
import { capital, formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { CardHead } from '@/kit/CardHead';
import type { IconName } from '@/kit/Icon';
import { IconLine } from '@/kit/IconLine';
import { IconTile } from '@/kit/IconTile';
import { Notice } from '@/kit/Notice';
import { RemoveButton } from '@/kit/RemoveButton';
import type { Tone } from '@/kit/values/status';
import { formatFileSize } from './fileSize';

/**
 * The Record type makes a status added to the API fail to compile until it has a tone here. At run
 * time the keys also serve as the list of known statuses.
 */
const TONES: Record<AIDocument['status'], Tone> = {
  indexed: 'success',
  processing: 'warning',
  pending: 'warning',
  error: 'danger',
};
const SOURCES: Record<NonNullable<AIDocument['source']>, IconName> = {
  manual: 'pencil',
  upload: 'folder-open',
  google_drive: 'hard-drive',
};

interface Props {
  document: AIDocument;
  removing: boolean;
  onRemove: () => void;
}

/** A document, and whether the assistant has read it yet. */
export function DocumentCard({ document, removing, onRemove }: Props) {
  const { t } = useTranslation('adminOps');
  const { name, description, fileSize, indexedAt, createdAt, errorMessage } = document;
  // A newer server may send values that this version doesn't know.
  const status = document.status in TONES ? document.status : 'pending';
  // A missing source and an unknown one both count as 'upload', so there is an icon and a text key
  // for either.
  const source = document.source && document.source in SOURCES ? document.source : 'upload';
  // Until the document is indexed, the day it was created stands in.
  const date = capital(formatDate(indexedAt ?? createdAt, { day: 'numeric', month: 'short', year: 'numeric' }));
  // `!!` turns a size of 0 into false: React Native can't draw a bare 0 inside a View.
  return (
    <Card gap={SPACING.md}>
      <View style={styles.head}>
        <IconTile givesWay icon="file-text" />
        <CardHead title={name} subtitle={description} lines={2} />
        <RemoveButton
          accessibilityLabel={t('aiDocuments.deleteA11y', { name })}
          disabled={removing}
          onPress={onRemove}
          style={styles.remove}
        />
      </View>
      <View style={styles.details}>
        <Badge size="small" variant={TONES[status]} text={t(`aiDocuments.status.${status}`)} />
        <IconLine icon={SOURCES[source]}>{t(`aiDocuments.source.${source}`)}</IconLine>
        {!!fileSize && <IconLine icon="hard-drive">{formatFileSize(fileSize)}</IconLine>}
        <IconLine icon="clock">{date}</IconLine>
      </View>
      {status === 'error' && !!errorMessage && <Notice tone="danger" text={errorMessage} />}
    </Card>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.md },
  details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  remove: { marginTop: -SPACING.sm, marginRight: -SPACING.sm },
});
