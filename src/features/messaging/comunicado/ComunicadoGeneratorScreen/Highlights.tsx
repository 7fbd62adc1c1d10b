/*
 * Shows one row per highlight and, below `MAX_CARDS`, a button that appends an empty one. The
 * cards stay with the parent: rows know only their position and send updaters for the whole list.
 * Row keys are kept separately by `useRowKeys`, so adding and removing have to keep both in step.
 */
import { memo } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { IconButton } from '@/kit/IconButton';
import { letterRoom } from '@/kit/layout/letters';
import { useRowKeys } from '@/kit/lists/useRowKeys';
import { MAX_CARDS } from '../notice';
import type { SheetCard } from '../sheet/words';

/**
 * Takes a function from the old cards to the new ones, not a finished list. A row can thus change
 * its card without being given the others, which would make it render on every edit.
 */
export type ChangeCards = (update: (cards: SheetCard[]) => SheetCard[]) => void;

/** The fields for the notice's highlights: up to three cards, each with a label and a value. */
export const Highlights = memo(function Highlights({ cards, onCards }: { cards: SheetCard[]; onCards: ChangeCards }) {
  const { t } = useTranslation('adminOps');
  // Cards have no id of their own. With the position as key, removing the first card would hand
  // its row to the second.
  const rows = useRowKeys(cards.length);
  return (
    <FieldFrame label={t('comunicado.highlights')}>
      <View style={styles.cards}>
        {cards.map((card, index) => (
          <CardRow key={rows.keys[index]} card={card} at={index} onCards={onCards} onRemove={rows.remove} />
        ))}
        {cards.length < MAX_CARDS && (
          <Button
            fullWidth
            variant="outline"
            icon="plus"
            title={t('comunicado.addHighlight')}
            onPress={() => onCards((was) => [...was, { label: '', value: '' }])}
            style={styles.add}
          />
        )}
      </View>
    </FieldFrame>
  );
});

interface CardRowProps {
  card: SheetCard;
  at: number;
  onCards: ChangeCards;
  onRemove: (at: number) => void;
}

const CardRow = memo(function CardRow({ card, at, onCards, onRemove }: CardRowProps) {
  const { t } = useTranslation('adminOps');
  // Positions count from 0, the spoken labels from 1: the card at 0 is read out as number 1.
  const n = at + 1;
  // Replaces only the card at this position. The others remain the same objects, so their memoized
  // rows see an unchanged `card`.
  const change = (changes: Partial<SheetCard>) =>
    onCards((cards) => cards.map((each, index) => (index === at ? { ...each, ...changes } : each)));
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
        onPress={() => {
          // The key and the card have to go for the same position. Removing position 1 of three
          // keeps the cards at 0 and 2, and the last one moves up to position 1.
          onRemove(at);
          onCards((cards) => cards.filter((_, index) => index !== at));
        }}
        style={styles.remove}
      />
    </View>
  );
});

const styles = StyleSheet.create({
  cards: { gap: SPACING.md },
  card: { flexDirection: 'row', flexWrap: 'wrap', gap: SPACING.sm },
  cardValue: { flexGrow: 1, flexShrink: 1 },
  // As high as the label's field beside it, and growing with its text. Phones do that without `fieldSizing`.
  value: { minHeight: 56, paddingVertical: 18, ...(Platform.OS === 'web' && ({ fieldSizing: 'content' } as object)) },
  remove: { width: 44, height: 59 },
  add: { borderStyle: 'dashed' },
});
