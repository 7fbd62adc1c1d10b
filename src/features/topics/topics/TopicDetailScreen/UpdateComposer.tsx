/*
 * Shows a row of buttons for managers and swaps it for a text form while an update is being
 * written. One boolean in the outer component decides which of the two is drawn, and both
 * cancelling and a finished send set it back. The form does no API call of its own: it hands the
 * text to `useSendOnce`, with the `note` options that `useTopicActions` builds for the topic.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { ButtonRow } from '@/kit/ButtonRow';
import { Fields } from '@/kit/fields/Fields';
import { Input } from '@/kit/fields/Input';
import { useForm } from '@/kit/forms/useForm';
import { useSendOnce } from '@/kit/forms/useSendOnce';
import type { useTopicActions } from './useTopicActions';

interface Props extends Pick<ReturnType<typeof useTopicActions>, 'note' | 'about'> {
  /** Opens the form of a new vote; missing in a closed topic. */
  onCreateVote?: () => void;
}

/** The buttons with which managers publish an update or start a vote, and the form of the update. */
export function UpdateComposer({ note, about, onCreateVote }: Props) {
  const { t } = useTranslation('topics');
  const [isOpen, setOpen] = useState(false);
  // The form takes the place of the buttons and is mounted only while open. This return has to
  // stay below the hooks, which must run in the same order on each render.
  if (isOpen) return <UpdateForm note={note} about={about} onClose={() => setOpen(false)} />;
  return (
    <View style={styles.buttons}>
      <Button title={t('detail.addUpdate')} icon="plus" variant="text" size="small" onPress={() => setOpen(true)} />
      {onCreateVote && (
        <Button title={t('detail.createVote')} icon="vote" variant="text" size="small" onPress={onCreateVote} />
      )}
    </View>
  );
}

function UpdateForm({ note, about, onClose }: Pick<Props, 'note' | 'about'> & { onClose: () => void }) {
  const { t } = useTranslation('topics');
  const publish = useSendOnce(note);
  const form = useForm(
    { text: '' },
    {
      // What is trimmed here is also what `note.isSame` compares by strict equality, so "  Hi "
      // goes out as "Hi" and can match a stored "Hi". The publish button uses the same trim: text
      // of blanks alone leaves it disabled.
      send: ({ text }) => publish({ text: text.trim() }),
      about,
      done: onClose,
      success: t('detail.updatePublished'),
      failure: t('detail.actionError'),
      comesBack: true,
    },
  );
  return (
    <Fields>
      <Input
        {...form.field('text')}
        placeholder={t('detail.updatePlaceholder')}
        accessibilityLabel={t('detail.addUpdate')}
        multiline
        autoFocus
        autoCapitalize="sentences"
      />
      <ButtonRow
        buttons={[
          { title: t('detail.cancel'), variant: 'text', size: 'small', disabled: form.busy, onPress: onClose },
          {
            title: t('detail.publishUpdate'),
            size: 'small',
            disabled: !form.values.text.trim(),
            loading: form.busy,
            onPress: form.submit,
          },
        ]}
      />
    </Fields>
  );
}

// Aligns the buttons' texts with the content above, not their edges.
const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -SPACING.lg },
});
