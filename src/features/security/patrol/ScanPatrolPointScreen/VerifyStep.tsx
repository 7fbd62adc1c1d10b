/*
 * Shows the guard's photo with the point's name, place and description, and asks for a verdict.
 * One button settles the point through `onInOrder`, the other leads on through `onIssue`. Sending
 * is the parent's work: it reports back with `busy`, which puts the first button in its loading
 * state and disables the second, and with `failure`, which appears under the description. The one
 * state kept here is whether the photo is open at full size.
 */
import { useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';
import type { ControlPoint } from '@/api/patrol';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { Button } from '@/kit/Button';
import { FormScreen } from '@/kit/forms/FormScreen';
import { Heading } from '@/kit/Heading';
import { IconLine } from '@/kit/IconLine';
import { ImageLightbox } from '@/kit/ImageLightbox';
import { getStatusMeta } from '@/kit/values/status';
import { SendError, type SendFailure } from './SendError';

interface Props {
  point: ControlPoint;
  photo: string;
  failure: SendFailure | null;
  busy: boolean;
  onInOrder: () => void;
  /**
   * Sends nothing yet: the parent swaps this step for the report form, which has its own send
   * button.
   */
  onIssue: () => void;
}

/** The guard compares the place with what it should look like. */
export function VerifyStep({ point, photo, failure, busy, onInOrder, onIssue }: Props) {
  const { t } = useTranslation('patrol');
  // The lightbox stays mounted and is opened by its `uri`: null keeps it closed, the photo's
  // address shows it.
  const [isOpen, setIsOpen] = useState(false);
  // The description is tested with `!!` so that an empty one leaves `false` among the children;
  // React Native accepts a bare string only inside `Text`.
  return (
    <FormScreen
      footer={
        <>
          <Button
            title={t('scan.allInOrder')}
            icon="check"
            size="large"
            fullWidth
            loading={busy}
            onPress={onInOrder}
            style={{ backgroundColor: COLORS.success }}
          />
          <Button
            title={t('scan.reportIssue')}
            icon="triangle-alert"
            size="large"
            fullWidth
            disabled={busy}
            onPress={onIssue}
            style={{ backgroundColor: getStatusMeta('patrolSeverity', 'HIGH').color }}
          />
        </>
      }
    >
      <Pressable role="button" aria-label={t('scan.enlargePhoto')} onPress={() => setIsOpen(true)}>
        <Image source={{ uri: photo }} resizeMethod="resize" style={styles.photo} />
        <View style={styles.badge}>
          <Badge text={t('scan.tapToEnlarge')} size="small" />
        </View>
      </Pressable>
      <View style={styles.texts}>
        <Heading>{point.name}</Heading>
        <IconLine icon="map-pin">{point.location}</IconLine>
      </View>
      {!!point.verificationDescription && (
        <View style={styles.check}>
          <Text style={styles.text}>{point.verificationDescription}</Text>
        </View>
      )}
      <SendError failure={failure} />
      <ImageLightbox
        uri={isOpen ? photo : null}
        caption={point.name}
        closeLabel={t('scan.closePhoto')}
        onClose={() => setIsOpen(false)}
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  photo: { width: '100%', height: 200, borderRadius: RADIUS.lg, backgroundColor: COLORS.surface },
  badge: {
    position: 'absolute',
    right: SPACING.sm,
    bottom: SPACING.sm,
    borderRadius: 6,
    backgroundColor: COLORS.background,
  },
  texts: { gap: SPACING.xs },
  check: {
    padding: SPACING.lg,
    borderLeftWidth: 4,
    borderLeftColor: COLORS.accent,
    borderRadius: RADIUS.sm,
    backgroundColor: COLORS.surface,
  },
  text: TEXTS.plain,
});
