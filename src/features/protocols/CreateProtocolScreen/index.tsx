/*
 * Lets a user write a protocol and save it, as a new one or over an existing one. With a
 * `protocolId` the record is loaded before the editor mounts; without one the editor starts from a
 * blank protocol. `useForm` owns all values, and `StepList`, the fields and the add button change
 * them through it. `FlowOf` passes a delayed copy of the steps to whatever names or links them,
 * and `useSight` tells the step cards and the flow summary when the page scrolls.
 */
import { memo, useState } from 'react';
import { protocolsAPI, type Protocol } from '@/api/protocols';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Card } from '@/kit/Card';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Heading } from '@/kit/Heading';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { InSight, useSight } from './InSight';
import { CategoryField } from './CategoryField';
import { FlowSummary } from './FlowSummary';
import { FlowOf } from './flow';
import { checkProtocol, formOf, newProtocol, newStep, restructured } from './protocolForm';
import { StepList } from './StepList';
import { useSaveProtocol } from './useSaveProtocol';

/**
 * Serves both the first load and the form's `reread`, so both get the record in the same shape.
 */
const read = async (id: string) => (await protocolsAPI.getById(id)).protocol;

/** Writes a new protocol, or changes the one that it is opened with. */
export default function CreateProtocolScreen({
  navigation,
  route,
}: ScreenProps<'CreateProtocol'> | ScreenProps<'EditProtocol'>) {
  const protocolId = route.params?.protocolId;
  return protocolId ? (
    <LoadedProtocol protocolId={protocolId} onSaved={navigation.goBack} />
  ) : (
    <ProtocolEditor onSaved={navigation.goBack} />
  );
}

function LoadedProtocol({ protocolId, onSaved }: { protocolId: string; onSaved: () => void }) {
  // Returning to the screen doesn't load again, so this load doesn't replace the record under an
  // open editor.
  const load = useAsyncData(() => read(protocolId), [protocolId], { reloadOnFocus: false });
  return <AsyncForm load={load}>{(protocol) => <ProtocolEditor protocol={protocol} onSaved={onSaved} />}</AsyncForm>;
}

const ProtocolEditor = memo(function ProtocolEditor({
  protocol,
  onSaved,
}: {
  protocol?: Protocol;
  onSaved: () => void;
}) {
  const { t } = useTranslation('protocols');
  const continueLabel = t('create.defaultContinue');
  // The one function covers both cases: a stored record is turned into form values, and no record
  // gives a new protocol whose default label is in the current language.
  const form = useForm((stored?: Protocol) => (stored ? formOf(stored) : newProtocol(continueLabel)), {
    record: protocol,
    reread: ({ _id }) => read(_id),
    check: (values) => checkProtocol(values, t),
    // The message for `steps` is shown as `checkProtocol` worded it; for other fields a general
    // request to review the form takes its place.
    incomplete: (name, said) => (name === 'steps' ? said : t('create.validationReview')),
    send: useSaveProtocol(protocol?._id),
    success: t(protocol ? 'create.updateSuccess' : 'create.createSuccess'),
    failure: t('create.saveError'),
    comesBack: true,
    about: ({ name }) => name,
    whenInFront: onSaved,
  });
  const { steps } = form.values;

  // The id of the step added last, which makes its card scroll into view and focus its title. The
  // empty string stands for none so far.
  const [added, setAdded] = useState('');
  const add = () => {
    // Created outside the updater, because its id is needed for both `setAdded` and the list.
    const step = newStep(continueLabel);
    setAdded(step.stepId);
    // Works on the steps that `edit` passes in, not on those of this render. Like moving and
    // removing in `StepList`, it gives `restructured` the list before and after the change.
    form.edit('steps', (steps) => restructured(steps, [...steps, step]));
  };

  // One set of parts for the whole page: the cards and the summary add themselves to
  // `sight.parts`, and the scroll handlers on `FormScreen` make them check their position.
  const sight = useSight();
  // The list of steps is no single input, so its error and ref go to the frame around the heading
  // above it.
  const { error, ref } = form.field('steps');
  return (
    <FlowOf steps={steps}>
      <FormScreen
        {...sight.scrolling}
        footer={
          <Button
            title={t(protocol ? 'create.saveChanges' : 'create.save')}
            icon="save"
            size="large"
            fullWidth
            loading={form.busy}
            onPress={form.submit}
          />
        }
      >
        <Card gap={SPACING.lg}>
          <Heading icon="file-text">{t('create.sectionBasicInfo')}</Heading>
          <Input
            {...form.field('name')}
            label={t('create.fieldName')}
            placeholder={t('create.fieldNamePlaceholder')}
            required
            autoCapitalize="sentences"
          />
          <Input
            {...form.field('description')}
            label={t('create.fieldDescription')}
            placeholder={t('create.fieldDescriptionPlaceholder')}
            multiline
            autoCapitalize="sentences"
          />
          <CategoryField {...form.field('category')} />
        </Card>
        <FieldFrame ref={ref} error={error}>
          <Heading icon="list-checks">{t('create.stepsTitle')}</Heading>
        </FieldFrame>
        <StepList steps={form.entries('steps')} edit={form.edit} added={added} sight={sight.parts} />
        <Button
          title={t('create.stepsAdd')}
          icon="plus"
          variant="outline"
          fullWidth
          disabled={form.busy}
          onPress={add}
        />
        <InSight of={sight.parts} height={44 * steps.length}>
          <FlowSummary />
        </InSight>
      </FormScreen>
    </FlowOf>
  );
});
