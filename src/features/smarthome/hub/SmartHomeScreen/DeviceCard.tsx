/*
 * Draws one device as a card that opens it when pressed, with a switch where it can be switched.
 * Name, state and switch are all derived from the `device` prop; the card keeps no state of its
 * own, so a new switch position appears once the parent passes it down. Touches and screen readers
 * take separate paths to `onToggle`: the visible switch for the one, an action on the card's
 * button for the other.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { SmartDevice } from '@/api/smartHome';
import { COLORS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Toggle } from '@/kit/fields/SwitchRow';
import type { IconName } from '@/kit/Icon';
import { IconTile } from '@/kit/IconTile';
import { lineLimit } from '@/kit/layout/letters';
import { spokenHint } from '@/kit/spokenHint';
import { getMainSwitch, isAcDevice } from '../../devices';

/** By the device cloud's category codes. */
const DEVICE_ICONS: Partial<Record<string, IconName>> = {
  dj: 'lightbulb',
  kg: 'power',
  cz: 'plug',
  wk: 'thermometer',
  ms: 'lock',
  cl: 'blinds',
  qn: 'flame',
  fs: 'fan',
  kt: 'snowflake',
  wsdcg: 'thermometer',
};

function iconOf(device: SmartDevice): IconName {
  const { category, categoryName } = device;
  // Comes before the table because an air conditioner may be known by its name alone: category "x"
  // with "Aire acondicionado" gets the snowflake too.
  if (isAcDevice(device)) return 'snowflake';
  // A category missing from the table falls back to the name: "Sensor de humo" gives `activity`,
  // and a missing name gives `wifi`.
  return DEVICE_ICONS[category] ?? (/sensor/i.test(categoryName ?? '') ? 'activity' : 'wifi');
}

interface Props {
  device: SmartDevice;
  onPress: () => void;
  /**
   * Without it the card shows no switch, whatever the device can do.
   */
  onToggle?: (id: string, on: boolean) => void;
  /** While it is being switched. */
  busy?: boolean;
  /** Of an air conditioner: why it is on, or its programme. */
  note?: string;
}

export default function DeviceCard({ device, onPress, onToggle, busy = false, note }: Props) {
  const { t } = useTranslation('smarthome');
  const { id, name, categoryName, online, status } = device;
  // Three outcomes: on, off, or undefined for a device without a main switch, such as a lock.
  const on = getMainSwitch(status);
  // The `!!onToggle` in here also lets TypeScript narrow `onToggle` wherever `canToggle` was
  // tested.
  const canToggle = on !== undefined && online && !!onToggle;
  // Being offline outranks the switch, whose last known position may be outdated. For an online
  // device without a switch this is false, and the filter in the label drops it, leaving just name
  // and category.
  const state = online ? on !== undefined && t(on ? 'state.on' : 'state.off') : t('state.offline');
  // Serves the screen reader's action, which stays on offer while busy; the check here keeps a
  // second command from going out. The visible switch is disabled instead.
  const toggle = () => void (canToggle && !busy && onToggle(id, !on));
  // The pressable fills the card below the content, so the content has to let touches through:
  // `pointerEvents` is "none" on icons and texts. The texts are also hidden from screen readers,
  // as the label and hint already say them.
  return (
    <Card variant="elevated" noPadding style={[styles.card, !online && styles.offline]}>
      {/* Lies beneath the content: a switch within a button would be no control of its own for screen readers. */}
      <Pressable
        role="button"
        aria-label={[name, categoryName, state].filter(Boolean).join(', ')}
        {...spokenHint(note)}
        accessibilityActions={
          canToggle ? [{ name: 'toggle', label: t(on ? 'control.turnOff' : 'control.turnOn') }] : undefined
        }
        onAccessibilityAction={({ nativeEvent }) => nativeEvent.actionName === 'toggle' && toggle()}
        onPress={onPress}
        style={({ pressed }) => [StyleSheet.absoluteFill, pressed && styles.pressed]}
      />
      <View style={styles.head}>
        <View pointerEvents="none">
          <IconTile icon={iconOf(device)} color={on ? COLORS.accent : COLORS.textSecondary} size={44} />
        </View>
        {canToggle && (
          <Toggle
            label={t('control.cardToggle', { name })}
            value={on}
            disabled={busy}
            onChange={(next) => onToggle(id, next)}
          />
        )}
        {!online && (
          <View pointerEvents="none">
            <IconTile icon="wifi-off" color={COLORS.danger} size={28} round />
          </View>
        )}
      </View>
      <View pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants">
        <Text numberOfLines={lineLimit(1)} style={styles.name}>
          {name}
        </Text>
        {!!categoryName && <Text style={styles.category}>{categoryName}</Text>}
        {!!note && (
          // On a phone it takes three lines to say until when it is on.
          <Text numberOfLines={lineLimit(3)} style={styles.note}>
            {note}
          </Text>
        )}
        {!online && <Text style={styles.state}>{t('state.offline')}</Text>}
      </View>
    </Card>
  );
}

/**
 * In `head`, "box-none" passes touches on the row itself to the pressable beneath, while the
 * switch inside still takes its own.
 */
const styles = StyleSheet.create({
  card: { flex: 1, gap: SPACING.md, padding: SPACING.md },
  offline: { opacity: 0.6 },
  pressed: { backgroundColor: COLORS.surfaceHighlight },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', pointerEvents: 'box-none' },
  name: TEXTS.strong,
  category: TEXTS.small,
  note: { ...TYPOGRAPHY.bodySm, color: COLORS.textAccent, marginTop: SPACING.xs },
  state: { ...TYPOGRAPHY.bodySm, color: COLORS.danger, marginTop: SPACING.xs },
});
