/*
 * Presents one item in a dialog, headed by the label, icon and colour of its kind, with the day,
 * the time and the description below. It keeps no state: the parent decides which item is shown
 * and whether the dialog is open.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { CalendarItem } from '@/api/calendar';
import { COLORS, SPACING, TEXTS } from '@/config/theme';
import { formatDayLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Heading } from '@/kit/Heading';
import { Icon } from '@/kit/Icon';
import { CardDialog } from '@/kit/layout/Sheet';
import { Time } from './CalendarRow';
import { KINDS, kindOf } from './kinds';

interface Props {
  /**
   * Needed also while `visible` is false, so the content can stay in place as the dialog closes.
   */
  item: CalendarItem;
  visible: boolean;
  onClose: () => void;
  /** Absent where the person can't edit the item. */
  onEdit?: () => void;
}

/** Shows a calendar item that has no page of its own. */
export function ItemDialog({ item, visible, onClose, onEdit }: Props) {
  const { t } = useTranslation('calendar');
  const kind = kindOf(item);
  const { icon, color } = KINDS[kind];
  // Without `onEdit` the footer is undefined and there is no edit button. Time and description are
  // left out where the item has none, but the day is always shown.
  return (
    <CardDialog
      visible={visible}
      onClose={onClose}
      title={t(`kind.${kind}`)}
      icon={{ name: icon, color }}
      closeLabel={t('close')}
      footer={onEdit && <Button title={t('editEntry')} icon="pencil" fullWidth onPress={onEdit} />}
    >
      <Heading>{item.title}</Heading>
      <View style={styles.when}>
        <Icon name="calendar" size={14} color={COLORS.textSecondary} />
        <Text style={styles.text}>{formatDayLabel(item.date)}</Text>
        <Time time={item.time} />
      </View>
      {!!item.description && <Text style={styles.description}>{item.description}</Text>}
    </CardDialog>
  );
}

const styles = StyleSheet.create({
  when: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.sm },
  text: TEXTS.small,
  description: TEXTS.plain,
});
