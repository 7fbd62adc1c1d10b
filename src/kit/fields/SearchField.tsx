/*
 * Draws a one-line search box with an icon, the text input and, once there is text, a button that
 * empties it. The parent owns the text and gets each change through `onChange`, with '' from the
 * button. Only the focus is kept here, for the color of the border.
 */
import { useState, type Ref } from 'react';
import {
  Platform,
  Pressable,
  StyleSheet,
  TextInput,
  View,
  type TextInputProps,
  type TextInputInstance,
} from 'react-native';
import { COLORS, FONTS, RADIUS, SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Icon } from '../Icon';

/**
 * `onChange` is left out of the inherited props because here it takes the text, not an event.
 * `style` is left out because the look is fixed.
 */
interface Props extends Omit<TextInputProps, 'style' | 'onChange'> {
  value: string;
  onChange: (text: string) => void;
  placeholder?: string;
  ref?: Ref<TextInputInstance>;
}

/**
 * What remains in `field`, `ref` included, is spread after the defaults and so overrides them,
 * `enterKeyHint` for example. A caller's `onFocus` or `onBlur` likewise takes the place of the
 * handler that tracks the focus.
 */
export function SearchField({ value, onChange, placeholder, accessibilityLabel, ...field }: Props) {
  const { t } = useTranslation('components');
  const [focused, setFocused] = useState(false);
  return (
    <View style={[styles.box, focused && styles.boxFocused]}>
      <Icon name="search" size={18} color={COLORS.textTertiary} />
      <TextInput
        value={value}
        onChangeText={onChange}
        placeholder={placeholder}
        placeholderTextColor={COLORS.textTertiary}
        selectionColor={COLORS.accent}
        aria-label={accessibilityLabel ?? placeholder}
        role="searchbox"
        inputMode="search"
        enterKeyHint="search"
        autoCapitalize="none"
        autoCorrect={false}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        {...field}
        style={styles.field}
      />
      {value !== '' && (
        <Pressable
          role="button"
          aria-label={t('unitPicker.clearSearch')}
          onPress={() => onChange('')}
          style={styles.clear}
        >
          <Icon name="x" size={18} color={COLORS.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * The box has no padding on the right: the input brings its own, and the clear button, 44 wide,
 * reaches the edge.
 */
const styles = StyleSheet.create({
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: SPACING.sm,
    minHeight: 59, // as high as other fields, which may be beside it
    paddingLeft: SPACING.md,
    borderRadius: RADIUS.md,
    borderWidth: 1,
    borderColor: COLORS.border,
    backgroundColor: COLORS.inputBackground,
  },
  boxFocused: { borderColor: COLORS.accent },
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: 46,
    paddingVertical: 0,
    fontFamily: FONTS.medium,
    fontSize: 16,
    color: COLORS.text,
    paddingRight: SPACING.md,
    // The box shows the focus. A long placeholder ends in dots, as phones do by themselves.
    ...(Platform.OS === 'web' ? { outlineStyle: 'none' as 'solid', textOverflow: 'ellipsis' } : null),
  },
  clear: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
