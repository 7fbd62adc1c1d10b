/*
 * Passes each edit of the notice up as an updater function, so it is applied to the newest notice
 * instead of the one last rendered. Two edits before a render therefore both survive. The text
 * fields share one callback and the highlights have their own.
 */
import { memo, useCallback, type Dispatch, type SetStateAction } from 'react';
import { StyleSheet } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Input, type InputProps } from '@/kit/fields/Input';
import type { Notice } from '../notice';
import { Highlights, type ChangeCards } from './Highlights';

interface Props {
  notice: Notice;
  onChange: Dispatch<SetStateAction<Notice>>;
}

/** The fields in which the generated notice is corrected by hand. */
export function Editor({ notice, onChange }: Props) {
  const { t } = useTranslation('adminOps');
  // Keeps its identity as long as `onChange` does, as a state setter would. A new function on each
  // render would undo the memoizing of every `Part`.
  const change = useCallback((changes: Partial<Notice>) => onChange((was) => ({ ...was, ...changes })), [onChange]);
  const changeCards: ChangeCards = useCallback(
    (update) => onChange((was) => ({ ...was, cards: update(was.cards) })),
    [onChange],
  );
  return (
    <Card variant="elevated" gap={SPACING.md}>
      <Part name="subtitle" label={t('comunicado.subject')} value={notice.subtitle} onPart={change} />
      <Part
        multiline
        name="intro"
        label={t('comunicado.mainText')}
        value={notice.intro}
        onPart={change}
        style={styles.text}
      />
      <Highlights cards={notice.cards} onCards={changeCards} />
      <Part multiline name="note" label={t('comunicado.closingNote')} value={notice.note} onPart={change} />
    </Card>
  );
}

/**
 * `onChange` is left out because `Part` sets it itself, turning the text into a change under the
 * field's `name`.
 */
interface PartProps extends Omit<InputProps, 'onChange'> {
  /**
   * Only fields of `Notice` that hold plain text belong here, since the typed string is stored as
   * it is.
   */
  name: 'subtitle' | 'intro' | 'note';
  onPart: (changes: Partial<Notice>) => void;
}

/** Memoized, like the highlights: typing in one field doesn't re-render the others. */
const Part = memo(function Part({ name, onPart, ...input }: PartProps) {
  return <Input {...input} autoCapitalize="sentences" onChange={(text) => onPart({ [name]: text })} />;
});

const styles = StyleSheet.create({ text: { minHeight: 160 } });
