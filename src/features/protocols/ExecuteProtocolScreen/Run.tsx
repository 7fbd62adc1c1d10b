/*
 * Shows the current step of a run and takes what is entered there to the server. A press on a step
 * button puts the chosen way into the form's values and submits them; the answer then leads to the
 * next step through onNext or out of the run through onEnd. Meanwhile each change of the values is
 * passed to keepStep, and photos that arrive from outside the fields are merged into them.
 * Aborting is an action of its own, and while either one is busy, the buttons of both are
 * disabled.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { protocolsAPI, type ProtocolExecution, type ProtocolStep, type StepAnswer } from '@/api/protocols';
import { COLORS, SPACING, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { toast } from '@/kit/feedback';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useAction } from '@/kit/forms/useAction';
import { useForm } from '@/kit/forms/useForm';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import { Heading } from '@/kit/Heading';
import { useDoubleTapGuard } from '@/kit/useDoubleTapGuard';
import { useIsThere } from '@/kit/useIsThere';
import { useLatest } from '@/kit/useLatest';
import { Checklist } from './Checklist';
import { addPhotos, forgetStep, keepStep, receivePhotos, standingOf, withPhotos, type Kept } from './keptStep';
import { fieldsOf, NOTHING, noting, orWhereItStands, type Entered } from './run';
import { RunBar } from './RunBar';
import { StepButtons } from './StepButtons';
import { StepPhotos } from './StepPhotos';

interface Props {
  protocolId: string;
  /** How many steps the protocol has. */
  steps: number;
  execution: ProtocolExecution;
  step: ProtocolStep;
  /** What was entered at this step before it was left. */
  kept?: Kept;
  /**
   * Gets the answer to a submitted step as long as the run isn't complete.
   */
  onNext: (answer: StepAnswer) => void;
  /**
   * Called when the run is over, whether by its last step or by an abort.
   */
  onEnd: () => void;
}

/** The current step of a run, and what the guard enters there. */
export function Run({ protocolId, steps, execution, step, kept, onNext, onEnd }: Props) {
  const { t } = useTranslation('protocols');
  const { _id: runId, executedSteps = [] } = execution;
  const { type, title, instructions, checklistItems = [], allowPhoto, allowNotes } = step;
  // Set by StepPhotos. Until it is false again, a press on a step button brings up a hint and
  // sends nothing.
  const [isUploading, setUploading] = useState(false);
  // Takes a failure and, where it resolves, gives an answer like that of submitStep, with
  // isComplete and the execution. So a failed request can still move the run on or end it.
  const catchUp = orWhereItStands(protocolId, runId);
  // Goes by the status of the run, not by the button pressed, since a submit may find that the run
  // was aborted.
  const endOf = ({ status }: ProtocolExecution) =>
    t(status === 'ABORTED' ? 'execute.abortedToast' : 'execute.completedMessage');

  const form = useForm(kept?.entered ?? NOTHING, {
    // Only a step of type PHOTO insists on a photo; where photos are merely allowed, an empty list
    // passes.
    check: ({ photos }) => ({ photos: type === 'PHOTO' && !photos.length && t('execute.photoRequiredMessage') }),
    incomplete: (_, said) => said,
    leave: false,
    // catchUp comes first, so that only failures it can't turn into an answer reach noting.
    send: (values) =>
      protocolsAPI.submitStep(runId, fieldsOf(step, values)).catch(catchUp).catch(noting('Error submitting step:')),
    failure: t('execute.submitError'),
    success: (answer) => (answer.isComplete ? endOf(answer.execution) : null),
    done: (answer) => {
      // The values live in this component's form, not in the FormScreen below, whose new key
      // therefore wouldn't empty them. Without the fill, the notes of one step would still stand
      // in the next.
      if (answer.isComplete) return forgetStep(runId);
      form.fill(NOTHING);
      onNext(answer);
    },
    whenInFront: ({ isComplete }) => isComplete && onEnd(),
  });
  const abort = useAction(
    () =>
      protocolsAPI
        .abortExecution(runId, t('execute.abortReason'))
        .then(
          () => t('execute.abortedToast'),
          async (failure) => {
            // An abort may fail because the run is already over. Then the message tells how it
            // ended, which can also be by completion. If the run still goes on, the first failure
            // is thrown again, so that it isn't mistaken for an abort.
            const { isComplete, execution } = await catchUp(failure);
            if (!isComplete) throw failure;
            return endOf(execution);
          },
        )
        .catch(noting('Error aborting:')),
    {
      ask: () => ({
        title: t('execute.abortTitle'),
        message: t('execute.abortMessage'),
        confirmText: t('execute.abortConfirm'),
        cancelText: t('execute.abortKeep'),
        destructive: true,
      }),
      failure: () => t('execute.abortError'),
      success: (said) => said,
      done: () => forgetStep(runId),
      whenInFront: onEnd,
    },
  );
  // The question doesn't depend on whether anything was entered at this step.
  useUnsavedChanges(true, {
    title: t('execute.leaveTitle'),
    message: t('execute.leaveMessage'),
    confirmText: t('execute.leaveConfirm'),
    cancelText: t('execute.leaveCancel'),
  });

  const isBusy = form.busy || abort.busy;
  // One key marks the step for the tap guard, the kept entries, the arriving photos and the
  // FormScreen, which is mounted anew when the key changes.
  const stepKey = standingOf(execution, step);
  const press = useDoubleTapGuard(stepKey); // else a double tap also completes the next step, unseen
  // `way` is the index of the transition: 0 for a single button, 0 to 2 for a decision with three
  // options.
  const goOn = (way: number) =>
    press(() => {
      if (isUploading) return toast.info(t('execute.photoUploadingWait'));
      // The way has to be set before submitting, as it is sent with the other values. It also
      // tells the footer which button shows that it is loading.
      form.set({ way });
      form.submit();
    })();
  const { values } = form;
  useEffect(() => keepStep(runId, stepKey, values, kept), [runId, stepKey, values, kept]);
  // Gives the effect below the current photos without making it depend on the values. Otherwise it
  // would have to be set up again after each typed letter, or would merge new photos into an
  // outdated list.
  const latest = useLatest(values);
  const { value: photos, onChange: setPhotos } = form.field('photos');
  // Read when the photos change, not when the upload starts, so it tells whether the page is still
  // there at that moment.
  const isThere = useIsThere();
  useEffect(
    () => receivePhotos(runId, stepKey, (more) => setPhotos(withPhotos(latest.current.photos, more))),
    [runId, stepKey, setPhotos, latest],
  );
  /** An upload may end after the page was left: its photo is added to the step all the same. */
  const changePhotos = (photos: Entered['photos']) =>
    isThere.current ? setPhotos(photos) : addPhotos(runId, stepKey, photos);
  const { value: checkedItems, onChange: changeChecked } = form.field('checkedItems');

  return (
    <View style={styles.screen}>
      <RunBar done={executedSteps.length} steps={steps} disabled={isBusy} onAbort={abort.run} />
      <FormScreen
        key={stepKey}
        footer={
          <StepButtons
            step={step}
            sending={form.busy ? form.values.way : null}
            disabled={isBusy}
            premature={isUploading || (type === 'PHOTO' && !photos.length)}
            onPress={goOn}
          />
        }
      >
        <Card variant="elevated" gap={SPACING.sm}>
          <Heading style={styles.title}>{title}</Heading>
          {!!instructions && <Text style={styles.instructions}>{instructions}</Text>}
        </Card>
        {type === 'CHECKLIST' && checklistItems.length > 0 && (
          <Card variant="outlined" title={t('execute.checklistLabel')}>
            <Checklist items={checklistItems} value={checkedItems} onChange={changeChecked} disabled={isBusy} />
          </Card>
        )}
        {type === 'INPUT' && (
          <Input
            {...form.field('textInput')}
            label={t('execute.inputLabel')}
            placeholder={t('execute.inputPlaceholder')}
            multiline
            autoCapitalize="sentences"
            disabled={isBusy}
          />
        )}
        {(type === 'PHOTO' || allowPhoto) && (
          <Card
            variant="outlined"
            title={t(type === 'PHOTO' ? 'execute.photoRequiredLabel' : 'execute.photoOptionalLabel')}
          >
            <StepPhotos
              runId={runId}
              value={photos}
              onChange={changePhotos}
              onUploading={setUploading}
              disabled={isBusy}
            />
          </Card>
        )}
        {allowNotes && (
          <Input
            {...form.field('notes')}
            label={t('execute.notesLabel')}
            placeholder={t('execute.notesPlaceholder')}
            multiline
            autoCapitalize="sentences"
            disabled={isBusy}
          />
        )}
      </FormScreen>
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  // Large enough to be read at arm's length.
  title: TYPOGRAPHY.h1,
  instructions: { ...TYPOGRAPHY.h2, fontFamily: TYPOGRAPHY.bodyLg.fontFamily, color: COLORS.text },
});
