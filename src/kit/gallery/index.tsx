/*
 * Switches between the gallery's pages with a row of chips. The chosen name is the only state: it
 * marks the chip and picks the component from `PAGES`, which is rendered below.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { COLORS, SPACING } from '@/config/theme';
import { FilterChips } from '../lists/FilterChips';
import { Controls } from './Controls';
import { Conversation } from './Conversation';
import { Files } from './Files';
import { Forms } from './Forms';
import { Information } from './Information';
import { Layers } from './Layers';
import { Lists } from './Lists';
import { Pickers } from './Pickers';
import { Pictures } from './Pictures';
import { Record } from './Record';
import { States } from './States';
import { Statuses } from './Statuses';

/**
 * The keys serve as the chips' values and labels, in this order. A page added here needs no other
 * change.
 */
const PAGES = {
  Controls,
  Information,
  Forms,
  Pickers,
  Files,
  Pictures,
  Lists,
  Conversation,
  Record,
  States,
  Layers,
  Statuses,
};
type Page = keyof typeof PAGES;

/** Shows the kit's components in their states, to look through before writing a screen. In development only. */
export default function KitScreen() {
  const [page, setPage] = useState<Page>('Controls');
  // Another page is another component type, so React unmounts the previous one and its state is
  // lost: `Record`, for example, counts its loads from 0 again.
  const Shown = PAGES[page];
  return (
    <View style={styles.screen}>
      <FilterChips
        accessibilityLabel="Kit"
        value={page}
        onChange={setPage}
        options={(Object.keys(PAGES) as Page[]).map((value) => ({ value, label: value }))}
        contentContainerStyle={styles.pages}
      />
      <Shown />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: COLORS.background },
  pages: { paddingHorizontal: SPACING.lg, paddingVertical: SPACING.sm },
});
