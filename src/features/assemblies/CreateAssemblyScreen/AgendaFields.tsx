/*
 * Edits the agenda as a list of entries within the assembly form. Each point gets a card with a
 * title, a description and a document, and a button at the end adds an empty one. The entries live
 * in the form, which hands out field props for each of them, so nothing is stored here.
 */
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { FieldFrame, RequiredMark } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { FilesField } from '@/kit/files/FilesField';
import { EntryCard } from '@/kit/forms/EntryCard';
import type { FormPart } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { ASSEMBLY_FILES } from '../documents';
import { emptyPoint, type AssemblyForm } from './assemblyForm';

/** The points of the agenda, each with an optional document. */
export function AgendaFields({ form }: { form: FormPart<AssemblyForm> }) {
  const { t } = useTranslation('assemblies');
  // The error and ref of the agenda as a whole, shown at the heading; those of a single point come
  // with its own fields.
  const { error, ref } = form.field('agenda');
  // Each entry brings a key and a field function bound to that point.
  const points = form.entries('agenda');
  return (
    <View style={styles.points}>
      <FieldFrame ref={ref} error={error}>
        <Heading icon="list-checks">
          {t('createAssembly.agenda')}
          <RequiredMark />
        </Heading>
      </FieldFrame>
      {points.map((point, at) => {
        // Numbers follow the position, counted from 1: when the second of three points is removed,
        // the third becomes number 2.
        const name = t('createAssembly.agendaPoint', { n: at + 1 });
        // The inputs have no visible label, so the placeholders also serve screen readers, after
        // the point's name: without it, the inputs of all the points would sound alike.
        const title = t('createAssembly.agendaTitlePlaceholder');
        const description = t('createAssembly.agendaDescriptionPlaceholder');
        // The key belongs to the entry, not to its position, so that a card keeps its own state
        // when one above it goes. The last remaining point gets no label for removal.
        return (
          <EntryCard
            key={point.key}
            entry={point}
            title={name}
            removeLabel={points.length > 1 ? t('createAssembly.removeItem', { n: at + 1 }) : undefined}
          >
            <Input
              {...point.field('title')}
              placeholder={title}
              accessibilityLabel={`${name}: ${title}`}
              autoCapitalize="sentences"
            />
            <Input
              {...point.field('description')}
              placeholder={description}
              accessibilityLabel={`${name}: ${description}`}
              multiline
              autoCapitalize="sentences"
            />
            <FilesField
              {...point.field('doc')}
              accessibilityLabel={name}
              asList
              ways={[
                {
                  ...ASSEMBLY_FILES,
                  title: t('createAssembly.attachDocument'),
                  label: `${t('createAssembly.attachDocument')}: ${name}`,
                },
              ]}
              removeLabel={() => t('createAssembly.removeDoc')}
            />
          </EntryCard>
        );
      })}
      <Button
        title={t('createAssembly.addItem')}
        icon="plus"
        variant="outline"
        fullWidth
        disabled={form.busy}
        onPress={() => form.add('agenda', emptyPoint)}
      />
    </View>
  );
}

const styles = StyleSheet.create({ points: { gap: SPACING.md } });
