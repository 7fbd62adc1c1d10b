/*
 * Shows a notice's texts and highlight cards as input fields. It holds no state: each keystroke
 * goes up through `onChange` as an update function, and the new notice comes back down as a prop.
 * Two stable callbacks carry these updates, one for the plain texts and one for the list of cards,
 * so that the memoised fields and rows can skip drawing when their own values stay the same.
 */
import { memo, useCallback, type Dispatch, type SetStateAction } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { SPACING } from '../../../../config/theme';
import { useTranslation } from '../../../../i18n/text';
import { Button } from '../../../../kit/Button';
import { Card } from '../../../../kit/Card';
import { FieldFrame } from '../../../../kit/FieldFrame';
import { IconButton } from '../../../../kit/IconButton';
import { Input, type InputProps } from '../../../../kit/Input';
import { letterRoom } from '../../../../kit/letters';
import { MAX_CARDS, type Notice } from '../notice';
import type { SheetCard } from '../sheet/words';

interface Props {
  notice: Notice;
  onChange: Dispatch<SetStateAction<Notice>>;
}

/** The notice's parts, to be corrected by hand. */
export function Editor({ notice, onChange }: Props) {
  const { t } = useTranslation('adminOps');
  const { cards } = notice;
  // Merges into the notice as it is when the update runs, so two quick changes don't undo each
  // other. Its identity lasts as long as that of `onChange`; a caller that passes a new function
  // at each render defeats the `memo` below.
  const change = useCallback((changes: Partial<Notice>) => onChange((was) => ({ ...was, ...changes })), [onChange]);
  const changeCards = useCallback(
    (update: (cards: SheetCard[]) => SheetCard[]) => onChange((was) => ({ ...was, cards: update(was.cards) })),
    [onChange],
  );
  // The add button goes away at `MAX_CARDS`, the sole place here that limits the number. Rows are
  // keyed by index since cards have no id: after a removal the later cards move up a row, which
  // works because the inputs take their text from props.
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
      <FieldFrame label={t('comunicado.highlights')}>
        <View style={styles.cards}>
          {cards.map((card, index) => (
            <CardRow key={index} card={card} at={index} onCards={changeCards} />
          ))}
          {cards.length < MAX_CARDS && (
            <Button
              fullWidth
              variant="outline"
              icon="plus"
              title={t('comunicado.addHighlight')}
              onPress={() => changeCards((was) => [...was, { label: '', value: '' }])}
              style={styles.add}
            />
          )}
        </View>
      </FieldFrame>
      <Part multiline name="note" label={t('comunicado.closingNote')} value={notice.note} onPart={change} />
    </Card>
  );
}

/**
 * `onChange` is left out because `Part` sets it itself. `name` is limited to the notice's text
 * fields, as it becomes the key of the change: typing in the note sends `{ note: text }`.
 */
interface PartProps extends Omit<InputProps, 'onChange'> {
  name: 'subtitle' | 'intro' | 'note';
  onPart: (changes: Partial<Notice>) => void;
}

/** Drawn anew only when its own text changes, like the cards: a letter typed beside them doesn't wait. */
const Part = memo(function Part({ name, onPart, ...input }: PartProps) {
  return <Input {...input} autoCapitalize="sentences" onChange={(text) => onPart({ [name]: text })} />;
});

interface CardRowProps {
  card: SheetCard;
  at: number;
  onCards: (update: (cards: SheetCard[]) => SheetCard[]) => void;
}

const CardRow = memo(function CardRow({ card, at, onCards }: CardRowProps) {
  const { t } = useTranslation('adminOps');
  const n = at + 1;
  // Replaces the card at `at` and passes the others on as the same objects, which is what lets
  // their rows skip drawing.
  const change = (changes: Partial<SheetCard>) =>
    onCards((cards) => cards.map((each, index) => (index === at ? { ...each, ...changes } : each)));
  // The row wraps: where label and value don't fit side by side, the value moves to the next line
  // and grows to fill it.
  return (
    <View style={styles.card}>
      <View style={{ width: letterRoom(120) }}>
        <Input
          accessibilityLabel={t('comunicado.highlightLabelA11y', { n })}
          placeholder={t('comunicado.highlightLabelPlaceholder')}
          autoCapitalize="characters"
          value={card.label}
          onChange={(label) => change({ label })}
        />
      </View>
      <View style={[styles.cardValue, { flexBasis: letterRoom(100) }]}>
        <Input
          multiline
          accessibilityLabel={t('comunicado.highlightValueA11y', { n })}
          placeholder={t('comunicado.highlightValuePlaceholder')}
          value={card.value}
          onChange={(value) => change({ value })}
          style={styles.value}
        />
      </View>
      <IconButton
        icon="x"
        variant="ghost"
        accessibilityLabel={t('comunicado.removeHighlight', { n })}
        onPress={() => onCards((cards) => cards.filter((_, index) => index !== at))}
        style={styles.remove}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  text: { minHeight: 160 },
  cards: { gap: SPACING.md },
  card: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  cardValue: { flexGrow: 1, flexShrink: 1 },
  // As high as its text, which phones do by themselves.
  value: { minHeight: 56, ...(Platform.OS === 'web' && ({ fieldSizing: 'content' } as object)) },
  remove: { width: 44, height: 52 },
  add: { borderStyle: 'dashed' },
});
