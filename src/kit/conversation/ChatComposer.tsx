import { useLayoutEffect, useRef, useState, type ReactNode } from 'react';
import {
  ActivityIndicator,
  Animated,
  Platform,
  Pressable,
  ScrollView,
  StyleSheet,
  Text,
  TextInput,
  View,
  type TextInputInstance,
  type TextInputKeyPressEvent,
} from 'react-native';
import type { FilePart } from '@/api/multipart';
import { COLORS, FONTS, RADIUS, SHADOWS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { useBarBelowToasts } from '../feedback/shown';
import { useLimitNote } from '../fields/FieldFrame';
import { Icon } from '../Icon';
import { useBottomEdge } from '../layout/bottomEdge';
import { getContentWidthStyle } from '../layout/contentWidth';
import { KeyboardStickyView, useKeyboardIsOpen } from '../layout/keyboard';
import { letterRoom } from '../layout/letters';
import { LiveRegion } from '../LiveRegion';
import { ComposerFile } from './ComposerFile';

/** The most files with one message. The composer itself doesn't check it. */
export const MAX_CHAT_ATTACHMENTS = 5;

/** The bottom padding for a bar at the end of a screen: the system's bar is there, unless the keyboard covers it. */
export function useComposerBottomInset(): number {
  const { inset } = useBottomEdge();
  return useKeyboardIsOpen() ? 0 : inset;
}

interface Props {
  value: string;
  onChangeText: (text: string) => void;
  onSend: () => void;
  sending?: boolean;
  /** Disables sending, whatever is written. */
  blocked?: boolean;
  placeholder?: string;
  /** The field's name for screen readers, if that isn't the placeholder. */
  label?: string;
  /** Makes the field read-only while a message is sent, for a chat in which the answer comes first. */
  waits?: boolean;
  /** Shown before the field. */
  before?: ReactNode;
  onAttach?: () => void;
  attachments?: readonly FilePart[];
  onRemoveAttachment?: (index: number) => void;
  maxLength?: number;
}

/** The bar for writing a message, which stays above the keyboard. `ThreadComposer` is the one for a `useThread`. */
export function ChatComposer({ value, onChangeText, onSend, sending = false, attachments = [], ...rest }: Props) {
  const { blocked, placeholder, label, waits, before, onAttach, onRemoveAttachment, maxLength = 1000 } = rest;
  const { t } = useTranslation('intercom');
  const edge = useBottomEdge();
  const inset = useComposerBottomInset();
  const measure = useBarBelowToasts();
  const note = useLimitNote(value, maxLength);
  const canSend = (!!value.trim() || attachments.length > 0) && !sending && !blocked;
  return (
    <KeyboardStickyView offset={{ closed: 0, opened: edge.height - edge.inset }}>
      <View style={styles.bar} onLayout={measure}>
        <View style={getContentWidthStyle('form')}>
          {attachments.length > 0 && (
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              keyboardShouldPersistTaps="handled"
              style={styles.files}
              contentContainerStyle={styles.fileRow}
            >
              {attachments.map((file, at) => (
                <ComposerFile
                  key={`${file.uri} ${at}`}
                  file={file}
                  onRemove={onRemoveAttachment && (() => onRemoveAttachment(at))}
                />
              ))}
            </ScrollView>
          )}
          <LiveRegion>{!!note && <Text style={styles.note}>{note}</Text>}</LiveRegion>
          <View style={[styles.row, { paddingBottom: 12 + inset }]}>
            {before}
            {onAttach && (
              <Pressable
                role="button"
                aria-label={t('composer.attach')}
                aria-disabled={sending}
                disabled={sending}
                onPress={onAttach}
                style={({ pressed }) => [styles.attach, (pressed || sending) && styles.faint]}
              >
                <Icon name="paperclip" size={22} color={COLORS.textSecondary} />
              </Pressable>
            )}
            <GrowingField
              value={value}
              onChangeText={onChangeText}
              placeholder={placeholder}
              aria-label={label ?? placeholder}
              readOnly={waits && sending}
              maxLength={maxLength}
              onEnter={() => canSend && onSend()}
            />
            <SendButton canSend={canSend} sending={sending} onSend={onSend} />
          </View>
        </View>
      </View>
    </KeyboardStickyView>
  );
}

/** The height for one line; larger letters need more. */
const LOWEST = Math.max(48, letterRoom(20) + 28);
const HIGHEST = Math.max(120, 2 * LOWEST);
const BORDER = 1;

const IN_BROWSER = Platform.OS === 'web';
/** On computers, Enter sends. On phones it starts a new line, and only the button sends. */
const ENTER_SENDS = IN_BROWSER && matchMedia('(hover: hover) and (pointer: fine)').matches;

interface FieldProps extends Pick<Props, 'value' | 'onChangeText' | 'placeholder' | 'maxLength'> {
  'aria-label'?: string;
  readOnly?: boolean;
  onEnter: () => void;
}

/** As high as its text. Phones do that by themselves; in browsers the text is measured, in a frame of fixed height. */
function GrowingField({ onEnter, ...field }: FieldProps) {
  const input = useRef<TextInputInstance>(null);
  const [height, setHeight] = useState(LOWEST);
  const [focused, setFocused] = useState(false);
  useLayoutEffect(() => {
    if (!IN_BROWSER) return;
    const element = input.current as unknown as HTMLElement;
    element.style.height = '0';
    setHeight(element.scrollHeight + 2 * BORDER);
    element.style.height = '';
  }, [field.value]);

  const onKeyPress = (event: TextInputKeyPressEvent) => {
    const { key, shiftKey, isComposing } = event.nativeEvent as unknown as KeyboardEvent;
    if (key !== 'Enter' || shiftKey || isComposing) return;
    event.preventDefault();
    onEnter();
  };
  return (
    <View style={[styles.fieldFrame, IN_BROWSER && { height }]}>
      <TextInput
        {...field}
        ref={input}
        multiline
        placeholderTextColor={COLORS.textTertiary}
        selectionColor={COLORS.accent}
        autoCapitalize="sentences"
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        onKeyPress={ENTER_SENDS ? onKeyPress : undefined}
        style={[styles.field, focused && styles.focused]}
      />
    </View>
  );
}

/** Keeps the focus in the field, and a phone's keyboard open: after sending, people go on writing. */
const KEEPS_FOCUS = { onMouseDown: (event: Event) => event.preventDefault() };

function SendButton({ canSend, sending, onSend }: { canSend: boolean; sending: boolean; onSend: () => void }) {
  const { t } = useTranslation('intercom');
  const [scale] = useState(() => new Animated.Value(1));
  const send = () => {
    const useNativeDriver = !IN_BROWSER;
    Animated.sequence([
      Animated.timing(scale, { toValue: 0.85, duration: 100, useNativeDriver }),
      Animated.spring(scale, { toValue: 1, speed: 50, bounciness: 8, useNativeDriver }),
    ]).start();
    onSend();
  };
  return (
    <Animated.View style={{ transform: [{ scale }] }}>
      <Pressable
        role="button"
        aria-label={sending ? t('composer.sending') : t('composer.send')}
        aria-disabled={!canSend}
        aria-busy={sending}
        disabled={!canSend}
        onPress={send}
        {...(IN_BROWSER && KEEPS_FOCUS)}
        style={[styles.send, canSend && styles.canSend]}
      >
        {sending ? (
          <ActivityIndicator size="small" color={COLORS.textTertiary} />
        ) : (
          <Icon name="send" size={20} color={canSend ? COLORS.onAccent : COLORS.textTertiary} />
        )}
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: { backgroundColor: COLORS.surface, borderTopWidth: 1, borderTopColor: COLORS.border },
  files: { flexGrow: 0, maxHeight: 60, marginTop: SPACING.sm },
  fileRow: { gap: SPACING.sm, paddingHorizontal: SPACING.md },
  note: { ...TEXTS.small, paddingTop: SPACING.sm, paddingHorizontal: SPACING.lg },
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: SPACING.sm, padding: 12 },
  attach: { width: 44, height: 48, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.5 },
  fieldFrame: { flex: 1, minWidth: 0, minHeight: LOWEST, maxHeight: HIGHEST },
  field: {
    minHeight: LOWEST,
    maxHeight: HIGHEST,
    paddingVertical: 13,
    paddingHorizontal: SPACING.lg,
    borderRadius: RADIUS.xxl,
    borderWidth: BORDER,
    borderColor: COLORS.border,
    backgroundColor: COLORS.inputBackground,
    fontFamily: FONTS.regular,
    fontSize: IN_BROWSER ? 16 : 15, // an iPhone's browser zooms into fields with smaller letters
    lineHeight: 20,
    color: COLORS.text,
    textAlignVertical: 'center',
    ...(IN_BROWSER ? { height: '100%', outlineStyle: 'none' as 'solid' } : null), // the border shows the focus
  },
  focused: { borderColor: COLORS.accent },
  send: {
    width: 48,
    height: 48,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 24,
    backgroundColor: COLORS.surfaceLight,
  },
  canSend: { backgroundColor: COLORS.accent, ...SHADOWS.small },
});
