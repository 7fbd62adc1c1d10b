/*
 * Shows a dialog that asks for consent to an action, with an icon and a colour chosen by the
 * action's type. It keeps no state: the caller decides when it is visible or loading, and hears of
 * the choice through onConfirm and onCancel. Each way of declining runs through one function,
 * which does nothing while the action is being carried out.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { withAlpha } from '@/config/color';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { ButtonRow } from '@/kit/ButtonRow';
import { Heading } from '@/kit/Heading';
import { Icon, type IconName } from '@/kit/Icon';
import { Backdrop, Layer } from '@/kit/layout/Layer';

interface Props {
  visible: boolean;
  title: string;
  message: string;
  /** The kind of action, which decides on the icon and the colour. */
  type: string;
  /**
   * While true, the dialog can't be cancelled and the confirm button shows that it is working.
   */
  loading: boolean;
  onConfirm: () => void;
  /** By the button, a tap beside the card or the system's back. */
  onCancel: () => void;
}

/**
 * Unknown types get the sparkles and no danger, so a new kind of action works without a change
 * here. 'cancel_visit' gives the warning triangle, the danger colour and a destructive button. For
 * the first two types isDangerous is left out, which counts as false.
 */
function lookOf(type: string): { icon: IconName; isDangerous?: boolean } {
  if (type === 'reservation') return { icon: 'calendar' };
  if (type === 'visitor') return { icon: 'user-plus' };
  const isDangerous = type === 'cancel_reservation' || type === 'cancel_visit';
  return { icon: isDangerous ? 'triangle-alert' : 'sparkles', isDangerous };
}

/** Asks before the assistant does something. */
export default function ActionConfirmationModal({ visible, title, message, type, loading, ...rest }: Props) {
  const { t } = useTranslation('components');
  const { icon, isDangerous } = lookOf(type);
  const color = isDangerous ? COLORS.danger : COLORS.accent;
  // The check stands here, and not only in the button's disabled state, because the backdrop and
  // the system's back call this too.
  const cancel = () => {
    if (!loading) rest.onCancel();
  };
  return (
    <Layer visible={visible} onClose={cancel}>
      <View style={styles.frame}>
        <Backdrop label={t('actionConfirmation.close')} onPress={cancel} style={styles.backdrop} />
        <View role="alertdialog" aria-modal aria-label={title} style={styles.card}>
          <ScrollView style={styles.scroll} contentContainerStyle={styles.content}>
            <View style={[styles.circle, { backgroundColor: withAlpha(color, 0.14) }]}>
              <Icon name={icon} size={28} color={color} />
            </View>
            <Heading style={styles.title}>{title}</Heading>
            <Text style={styles.message}>{message}</Text>
          </ScrollView>
          <ButtonRow
            buttons={[
              {
                title: t('actionConfirmation.cancel'),
                variant: 'outline',
                disabled: loading,
                onPress: cancel,
              },
              {
                title: t('actionConfirmation.confirm'),
                variant: isDangerous ? 'destructive' : 'primary',
                loading,
                onPress: rest.onConfirm,
              },
            ]}
          />
        </View>
      </View>
    </Layer>
  );
}

/**
 * The buttons stand outside the scrolling part and the card is limited to 90% of the height, so a
 * long message scrolls while the buttons stay in reach. With flexGrow 0, a short message keeps the
 * card small.
 */
const styles = StyleSheet.create({
  frame: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: SPACING.xl },
  backdrop: { backgroundColor: COLORS.overlayHeavy },
  card: {
    width: '100%',
    maxWidth: 400,
    maxHeight: '90%',
    gap: SPACING.xl,
    padding: SPACING.xl,
    borderRadius: RADIUS.xl,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.surface,
  },
  scroll: { flexGrow: 0 },
  content: { alignItems: 'center', gap: SPACING.md },
  circle: { width: 64, height: 64, borderRadius: 32, alignItems: 'center', justifyContent: 'center' },
  title: { textAlign: 'center' },
  message: { ...TEXTS.quiet, textAlign: 'center' },
});
