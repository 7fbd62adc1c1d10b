/*
 * Shows the form for a new assembly as a column of cards and sends it with one button in the
 * footer. `useForm` holds the values and is handed the rules from `assemblyForm` and the sending
 * from `useCreateAssembly`. The cards for basic data, agenda and rules get the whole form object
 * and take their fields from it, while the convocation's files are bound here. What the sending
 * returns decides the warning and where the person goes next.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { Collapsible } from '@/kit/Collapsible';
import { showMessage } from '@/kit/feedback';
import { FilesField } from '@/kit/files/FilesField';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import type { ScreenProps } from '@/kit/routing/screens';
import { ASSEMBLY_FILES } from '../documents';
import { AgendaFields } from './AgendaFields';
import { checkAssembly, emptyAssembly, isBegun } from './assemblyForm';
import { BasicFields } from './BasicFields';
import { RulesFields } from './RulesFields';
import { useCreateAssembly } from './useCreateAssembly';

/** For managers: a new assembly. It stays a draft until they convene it. */
export default function CreateAssemblyScreen({ navigation }: ScreenProps<'CreateAssembly'>) {
  const { t } = useTranslation('assemblies');
  // Kept apart from the form's values, so that opening the legal text doesn't count as a change to
  // the form.
  const [showsLaw, setShowsLaw] = useState(false);
  const create = useCreateAssembly();
  const form = useForm(() => emptyAssembly(), {
    // Wrapped so that the messages come from this screen's `t`, which `checkAssembly` takes as its
    // second argument.
    check: (values) => checkAssembly(values, t),
    changed: isBegun,
    send: create,
    about: ({ title }) => title,
    success: t('createAssembly.createdToast'),
    failure: t('createAssembly.createError'),
    comesBack: true,
    done: ({ isComplete }) => {
      // Shown also if the person has left the screen. Not awaited: the form must not stay busy until it is closed.
      if (!isComplete) void showMessage(t('createAssembly.uploadWarningTitle'), t('createAssembly.uploadWarning'));
    },
    // The id is missing when the assembly was made but its record was not found, and there were no
    // documents to upload. There is no detail to open then, so the person goes back. Otherwise
    // `replace` puts the detail in the place of this screen, so going back from there doesn't lead
    // to the form that was already sent.
    whenInFront: ({ assemblyId }) =>
      assemblyId ? navigation.replace('AssemblyDetail', { assemblyId }) : navigation.goBack(),
  });

  // The button shows itself as loading for as long as the form is busy, which takes in the uploads
  // too, because `create` resolves only after them.
  return (
    <FormScreen
      footer={
        <Button
          title={t('createAssembly.submit')}
          icon="send"
          size="large"
          fullWidth
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Card gap={SPACING.lg}>
        <Heading icon="file-text">{t('createAssembly.basicData')}</Heading>
        <BasicFields form={form} />
      </Card>
      <Card gap={SPACING.md}>
        <Heading icon="paperclip">{t('createAssembly.convocationTitle')}</Heading>
        <Text style={styles.text}>{t('createAssembly.convocationHint')}</Text>
        <FilesField
          {...form.field('convocation')}
          accessibilityLabel={t('createAssembly.convocationTitle')}
          asList
          ways={[{ ...ASSEMBLY_FILES, title: t('createAssembly.attachConvocation') }]}
          removeLabel={() => t('createAssembly.removeDoc')}
        />
      </Card>
      <AgendaFields form={form} />
      <Card gap={SPACING.lg}>
        <Heading icon="scale">{t('createAssembly.rulesTitle')}</Heading>
        <RulesFields form={form} />
      </Card>
      <Card gap={SPACING.md}>
        <Heading icon="gavel">{t('createAssembly.legalInfoTitle')}</Heading>
        <Collapsible
          title={t('createAssembly.legalToggle')}
          icon="info"
          hint={t('createAssembly.legalToggleA11y')}
          open={showsLaw}
          onChange={setShowsLaw}
        >
          <Text style={styles.text}>{t('createAssembly.legalSummary')}</Text>
        </Collapsible>
      </Card>
    </FormScreen>
  );
}

const styles = StyleSheet.create({ text: TEXTS.small });
