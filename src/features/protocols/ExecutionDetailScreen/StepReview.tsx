/*
 * Draws one executed step as a timeline entry: a track with a tick on the left, a card with the
 * step's details on the right. Parts that the step lacks are left out, so a step without any input
 * shows just its title and, if known, its time. The decision, the text and the ticked items share
 * the `Line` helper. Photos go to `StepPhotos`, and a press on one travels up through `onPhoto`
 * with the step's title added.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ExecutedStep } from '@/api/protocols';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Icon, type IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { letterRoom } from '@/kit/layout/letters';
import { Notice } from '@/kit/Notice';
import { StepPhotos } from './StepPhotos';

interface Props {
  step: ExecutedStep;
  /**
   * The last entry draws no connecting line, as nothing follows below it.
   */
  isLast: boolean;
  /**
   * The caption is the step's title, since `StepPhotos` passes up the path alone.
   */
  onPhoto: (path: string, caption: string) => void;
}

/** What the guard did at a step, as an entry in the run's timeline. */
export function StepReview({ step, isLast, onPhoto }: Props) {
  const { t } = useTranslation('protocols');
  // Sending a step leaves out lists that are empty, hence the two defaults. They replace undefined
  // but not null, on which `map` and `length` would throw.
  const { stepTitle, completedAt, selectedTransition, textInput, checkedItems = [], notes, photoUrls = [] } = step;
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        <IconTile round icon="circle-check" color={COLORS.success} size={32} />
        {!isLast && <View style={styles.line} />}
      </View>
      <Card variant="outlined" gap={SPACING.sm} style={styles.card}>
        <View style={styles.head}>
          <Icon name="file-text" size={18} color={COLORS.textSecondary} style={styles.icon} />
          <Text style={styles.title}>{stepTitle}</Text>
          {!!completedAt && <Text style={styles.time}>{formatTime(completedAt)}</Text>}
        </View>
        {selectedTransition && (
          <Line icon="arrow-right" color={COLORS.accent}>
            {t('executionDetail.decisionLabel')} <Text style={styles.decision}>{selectedTransition.label}</Text>
          </Line>
        )}
        {!!textInput && <Line icon="message-square">{textInput}</Line>}
        {checkedItems.map((item, at) => (
          <Line key={at} icon="square-check" color={COLORS.success}>
            {item}
          </Line>
        ))}
        {!!notes && <Notice tone="neutral" icon="sticky-note" title={t('executionDetail.notesLabel')} text={notes} />}
        {photoUrls.length > 0 && (
          <StepPhotos paths={photoUrls} stepTitle={stepTitle} onOpen={(path) => onPhoto(path, stepTitle)} />
        )}
      </Card>
    </View>
  );
}

interface LineProps {
  icon: IconName;
  color?: string;
  /**
   * Placed inside a `Text`, so it may be a string or nested `Text`, as with the decision's label
   * in bold.
   */
  children: ReactNode;
}

/**
 * Defined below its use, which works because `StepReview` reads it only when it renders.
 */
const Line = ({ icon, color = COLORS.textSecondary, children }: LineProps) => (
  <View style={styles.head}>
    <Icon name={icon} size={18} color={color} style={styles.icon} />
    <Text style={styles.text}>{children}</Text>
  </View>
);

/**
 * The line fills what the tile leaves of the row's height, and its negative bottom margin carries
 * it into the gap before the next entry. The icon's margin is half the difference between the room
 * for a line of text and the icon's 18: if `letterRoom(20)` gives 20, that is 1. An icon size
 * other than 18 needs the same change here.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: SPACING.md },
  track: { alignItems: 'center' },
  line: { flex: 1, width: 2, marginTop: SPACING.xs, marginBottom: -SPACING.sm, backgroundColor: COLORS.border },
  card: { flex: 1 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: SPACING.sm },
  icon: { marginTop: (letterRoom(20) - 18) / 2 }, // level with the first line
  title: { ...TEXTS.strong, flex: 1 },
  time: TEXTS.small,
  text: { ...TYPOGRAPHY.bodySm, flex: 1, color: COLORS.text },
  decision: { fontFamily: FONTS.semiBold },
});
