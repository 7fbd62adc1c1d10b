/*
 * Lets the user find one candidate and hands that candidate's id to the form. It shows one of two
 * things: a box with the chosen person, or a search input with the list below it. Which one
 * follows from the form's value, while the typed query and whether the list is open are local
 * state. Typing passes through a deferred copy of the query to the list, and a tap on a row comes
 * back through choose.
 */
import { useCallback, useDeferredValue, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { COLORS, FONTS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame, fieldStyles, type FieldProps } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { Icon } from '@/kit/Icon';
import { IconButton } from '@/kit/IconButton';
import { lineLimit } from '@/kit/layout/letters';
import { makeRoomBelow } from '@/kit/layout/scrolling';
import { CandidateList } from './CandidateList';
import { delegateLabel, type Candidate } from './delegation';

interface Props extends FieldProps<string | null> {
  candidates: readonly Candidate[];
}

/** Searches and chooses the neighbour who is to vote. */
export function DelegateField({ candidates, value, onChange, error, disabled, ref }: Props) {
  const { t } = useTranslation('assemblies');
  const [query, setQuery] = useState('');
  const [open, setOpen] = useState(false);
  const sought = useDeferredValue(query); // filtering the list must not slow down the typing
  // Derived on each render, so the form keeps just the id. With null, or an id that is no longer
  // among the candidates, the search is shown.
  const chosen = candidates.find(({ _id }) => _id === value);
  // Also serves the clear button: search('') keeps the list open, and a blank query finds all
  // candidates.
  const search = (text: string) => {
    setQuery(text);
    setOpen(true);
  };
  // The list and its rows are memoized, so a new function on each render would make them render
  // again with each letter typed.
  const choose = useCallback(
    (id: string) => {
      onChange(id);
      setQuery('');
      setOpen(false);
    },
    [onChange],
  );

  // Has to stay below the hooks, since React needs the same hooks called in the same order whether
  // or not somebody is chosen.
  if (chosen) {
    return (
      <FieldFrame label={t('proxy.delegateField')} required error={error}>
        <View style={[fieldStyles.box, styles.chosen]}>
          <Icon name="user-check" color={COLORS.success} />
          <Text numberOfLines={lineLimit(2)} style={styles.name}>
            {delegateLabel(chosen)}
          </Text>
          <IconButton
            icon="x"
            variant="ghost"
            accessibilityLabel={t('proxy.changeDelegate')}
            disabled={disabled}
            onPress={() => {
              onChange(null);
              // Brings the list back at once with the search.
              setOpen(true);
            }}
          />
        </View>
      </FieldFrame>
    );
  }
  // The key is the deferred query, as is the list's query: a new search mounts a new list, which
  // starts at its top with the first rows.
  return (
    <View ref={open ? makeRoomBelow : undefined} style={styles.field}>
      <Input
        ref={ref}
        label={t('proxy.delegateField')}
        required
        error={error}
        disabled={disabled}
        icon="search"
        placeholder={t('proxy.searchOwner')}
        autoCapitalize="none"
        autoCorrect={false}
        enterKeyHint="search"
        value={query}
        onChange={search}
        onFocus={() => setOpen(true)}
      />
      {!!query && (
        <Button
          title={t('proxy.clearSearch')}
          variant="text"
          size="small"
          onPress={() => search('')}
          style={styles.clear}
        />
      )}
      {open && (
        <CandidateList key={sought} candidates={candidates} query={sought} disabled={disabled} onChoose={choose} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: SPACING.sm },
  clear: { alignSelf: 'flex-end' },
  chosen: { paddingRight: SPACING.xs },
  name: { ...TYPOGRAPHY.body, flex: 1, fontFamily: FONTS.medium, color: COLORS.text },
});
