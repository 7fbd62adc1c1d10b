/*
 * Draws the head of a report's page: badges, the reporter with role and unit, the time, the full
 * description and the attachments. `ReportCard` takes the report apart and passes the files to
 * `Media`, which shows them as a sideways strip and opens a tapped one in the file viewer. Neither
 * changes the report; whatever acts on it comes in as children.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import type { Attachment } from '@/api/records';
import { fullNameOf, recordOf } from '@/api/refs';
import type { Report } from '@/api/report';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Card } from '@/kit/Card';
import { isVideoMedia } from '@/kit/files/file';
import { FileTile } from '@/kit/files/FileTile';
import { useFileViewer } from '@/kit/files/useFileViewer';
import { IconTile } from '@/kit/IconTile';
import { getRoleLabel, getStatusBadge } from '@/kit/values/status';
import { formatUnit } from '@/kit/values/units';

/** What was reported, by whom and when. Its children, the actions on the report, stand below. */
export function ReportCard({ report, children }: { report: Report; children: ReactNode }) {
  const { t } = useTranslation('reports');
  // A report without `media` gets an empty list, for which `Media` renders nothing.
  const { category, status, isUrgent, reporterId, unitId, createdAt, description, media = [] } = report;
  // Empty parts are dropped before joining, so that no stray separator is left: role and unit give
  // "role · unit", a role alone gives "role". With neither, the text is '' and its line is
  // omitted.
  const about = [getRoleLabel(recordOf(reporterId)?.role), formatUnit(unitId)].filter(Boolean).join(' · ');
  return (
    <Card gap={SPACING.md}>
      <View style={styles.badges}>
        <Badge {...getStatusBadge('reportCategory', category)} />
        <Badge {...getStatusBadge('report', status)} />
        {isUrgent && <Badge text={t('detail.urgent')} variant="danger" />}
      </View>
      <View style={styles.reporter}>
        <IconTile round icon="user" />
        <View style={styles.texts}>
          <Text style={styles.name}>{fullNameOf(reporterId) || t('deletedUser')}</Text>
          {!!about && <Text style={styles.detail}>{about}</Text>}
          <Text style={styles.detail}>{t('detail.createdAt', { date: formatDayTimeLabel(createdAt) })}</Text>
        </View>
      </View>
      <Text selectable style={styles.description}>
        {description}
      </Text>
      <Media files={media} />
      {children}
    </Card>
  );
}

function Media({ files }: { files: readonly Attachment[] }) {
  const { t } = useTranslation('reports');
  // `open` works together with `viewer`, which has to be rendered below for the opened file to
  // appear.
  const { open, viewer } = useFileViewer();
  // This return must stay after the hooks: React needs them called in the same order on each
  // render, with or without files.
  if (!files.length) return null;
  return (
    <View style={styles.media}>
      <Text style={styles.detail}>{t('detail.attachments', { count: files.length })}</Text>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.strip}>
        {files.map((file, at) => {
          // Decides three things at once: how the tile is drawn, what its label says and how the
          // viewer opens the file. The label counts from 1, so the file at index 0 is announced
          // with n = 1.
          const isVideo = isVideoMedia(file);
          return (
            <FileTile
              key={file._id ?? at}
              file={file}
              isPicture={!isVideo}
              label={t(isVideo ? 'detail.playVideo' : 'detail.openAttachment', { n: at + 1 })}
              onPress={() => void open(file, { isPicture: !isVideo })}
            />
          );
        })}
      </ScrollView>
      {viewer}
    </View>
  );
}

const styles = StyleSheet.create({
  badges: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  reporter: { flexDirection: 'row', gap: SPACING.md },
  texts: { flex: 1, gap: 2 },
  name: { ...TYPOGRAPHY.button, color: COLORS.text },
  detail: TEXTS.small,
  description: TEXTS.plain,
  media: { gap: SPACING.sm },
  strip: { gap: SPACING.sm },
});
