/*
 * Loads the stored listing of a unit, lets the owner edit it and sends it. `ListingForm` is drawn
 * inside `AsyncForm`, so it starts from the loaded record, or from defaults if there is none. Only
 * then does `Suggestions` ask the server for values to fill in. The typed values live in
 * `useForm`, while the state of photo uploads is kept beside them and handed to `check`, since it
 * isn't part of a listing. Once published, the screen gives way to the listing's detail.
 */
import { useCallback, useEffect, useState } from 'react';
import { ActivityIndicator } from 'react-native';
import { brokerAPI, type BrokerListing } from '@/api/broker';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { SwitchRow } from '@/kit/fields/SwitchRow';
import { FormScreen } from '@/kit/forms/FormScreen';
import { isSame, useForm, wrongIn } from '@/kit/forms/useForm';
import { answerOf } from '@/kit/loading/asyncDataError';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';
import type { ScreenProps } from '@/kit/routing/screens';
import { useLatest } from '@/kit/useLatest';
import { brokerStatusKey } from '../standing';
import { check, refusedFields } from './check';
import { Description } from './Description';
import {
  AmenityFields,
  BuildingFields,
  ContentFields,
  Hint,
  OperationFields,
  PriceFields,
  Section,
  ShowingFields,
  UnitFields,
} from './fields';
import { PhotosField } from './PhotosField';
import { publish } from './publish';
import { hasSuggested, suggestionsFor, valuesOf, type ListingValues } from './values';

/** Writes a unit's listing and publishes it: the first time, after a change, and after a withdrawal. */
export default function BrokerListingFormScreen({ navigation, route }: ScreenProps<'BrokerListingForm'>) {
  const { unitId } = route.params;
  // Coming back to this screen doesn't load the listing again, so the record under a half-filled
  // form isn't exchanged.
  const load = useAsyncData(() => brokerAPI.getListing(unitId), [unitId], { reloadOnFocus: false });
  // Looks at the screen directly below this one. If it is the detail, going back is enough, and
  // opening it anew would stack it twice. Otherwise the form is replaced, so that from the list,
  // "back" on the detail leads to the list and not to the finished form.
  const showListing = () => {
    const below = navigation.getState().routes.at(-2);
    if (below?.name === 'BrokerListingDetail') navigation.goBack();
    else navigation.replace('BrokerListingDetail', { unitId });
  };
  return (
    <AsyncForm load={load}>
      {(listing) => <ListingForm unitId={unitId} listing={listing} onPublished={showListing} />}
    </AsyncForm>
  );
}

/**
 * A `listing` of null means that the unit has none yet, which is what turns the suggestions on.
 */
interface Props {
  unitId: string;
  listing: BrokerListing | null;
  onPublished: () => void;
}

function ListingForm({ unitId, listing, onPublished }: Props) {
  const { t } = useTranslation('broker');
  const [isUploading, setUploading] = useState(false);
  // Set by `PhotosField`. It counts as a change of the form, since a failed photo is missing from
  // the values.
  const [hasFailed, setFailed] = useState(false);
  // Built anew at each render, so that `check` judges by the current state of the uploads.
  const outstanding = { isUploading, hasFailed };
  /** "Publish" was pressed during an upload: the form is sent as soon as its photos are stored. */
  const [isWaiting, setWaiting] = useState(false);
  // A failed upload ends the wait without sending, so the owner has to press "Publish" again.
  const stopWaiting = useCallback(() => setWaiting(false), []);

  // `together` groups values that only have a meaning jointly: an amount needs its currency, and a
  // rent also needs its period. The currency is therefore in all three groups.
  const form = useForm(valuesOf, {
    record: listing,
    reread: () => brokerAPI.getListing(unitId),
    together: [
      ['currency', 'salePrice'],
      ['currency', 'rentPrice', 'rentPeriod'],
      ['currency', 'maintenanceFee'],
    ],
    check: (values) => check(values, outstanding, t),
    incomplete: t('form.fixErrors'),
    // Returns a question to put before sending, or null for none. It compares the status stored
    // now with the one at loading. Loaded as active and now paused, it asks; loaded as paused and
    // still paused, it doesn't, because the owner started from that status.
    ask: (_, stored) => {
      const status = brokerStatusKey(stored);
      // Publishing would offer the unit again, though somebody has just taken it off the market.
      if ((status !== 'paused' && status !== 'withdrawn') || status === brokerStatusKey(listing)) return null;
      // The message's key is put together from the status, so 'form.pausedMeanwhile' and
      // 'form.withdrawnMeanwhile' must both exist.
      return { title: t('form.againTitle'), message: t(`form.${status}Meanwhile`), confirmText: t('detail.republish') };
    },
    send: (values) => publish(unitId, values),
    // A refusal that can be tied to fields is returned per field. Only when none can be does a
    // general message take its place.
    failure: ({ cause, said }) => {
      const refused = refusedFields(answerOf(cause) ?? {}, t);
      return Object.keys(refused).length ? refused : (said ?? t('form.publishError'));
    },
    about: ({ title }) => title,
    success: t('form.publishedMsg'),
    comesBack: true,
    whenInFront: onPublished,
    changed: (now, saved) => hasFailed || !isSame(now, saved), // photos whose upload failed exist only here
    leave: {
      title: t('form.leaveTitle'),
      message: t('form.leaveMessage'),
      confirmText: t('form.leaveConfirm'),
    },
  });
  const { submit, values } = form;

  // Only a complete form waits for its photos. With something wrong in it, `submit` is called at
  // once, even during an upload, so the owner needn't wait to learn of it.
  const submitOrWait = () => {
    const isComplete = !wrongIn(check(values, outstanding, t), values).length;
    if (isUploading && isComplete) setWaiting(true);
    else submit();
  };
  // Sends the form that was held back, once the upload ends. The flag is cleared before `submit`,
  // or a later run of this effect would send it again.
  useEffect(() => {
    if (!isWaiting || isUploading) return;
    setWaiting(false);
    submit();
  }, [isWaiting, isUploading, submit]);

  return (
    <FormScreen
      footer={
        <Button
          title={t('form.publish')}
          size="large"
          fullWidth
          loading={form.busy || isWaiting}
          onPress={submitOrWait}
        />
      }
    >
      <Suggestions unitId={unitId} isNew={!listing} form={form} />
      <Hint>{t('form.requiredLegend')}</Hint>
      <OperationFields form={form} />
      <PriceFields form={form} />
      <UnitFields form={form} />
      <AmenityFields form={form} />
      <BuildingFields form={form} />
      <ContentFields form={form}>
        <Description form={form} unitId={unitId} />
      </ContentFields>
      <ShowingFields form={form} />
      <Section title={t('form.photos')} required>
        <PhotosField
          {...form.field('photos')}
          unitId={unitId}
          isUploading={isUploading}
          onUploading={setUploading}
          onUploadFailed={stopWaiting}
          onFailed={setFailed}
        />
      </Section>
      <SwitchRow {...form.field('consent')} label={t('form.consent')} required />
    </FormScreen>
  );
}

/**
 * Asks for just the two members it uses: the values, to see what is empty, and `fill`, to set the
 * rest.
 */
interface SuggestionsProps {
  unitId: string;
  isNew: boolean;
  form: { values: ListingValues; fill: (known: Partial<ListingValues>) => void };
}

/** Fills the empty fields of a new listing with what the server knows of the building, and says so. */
function Suggestions({ unitId, isNew, form }: SuggestionsProps) {
  const { t } = useTranslation('broker');
  // Runs for new listings only, so a stored listing isn't filled up with guesses about fields that
  // its owner left empty.
  const { data, loading } = useAsyncData(() => brokerAPI.prefill(unitId), [unitId], {
    enabled: isNew,
    reloadOnFocus: false,
  });
  // Gives the effect the form as it is when the answer arrives, including what was typed
  // meanwhile. The form itself isn't a dependency, since otherwise each keystroke would fill again
  // and a suggestion that the user deletes would come straight back.
  const latest = useLatest(form);
  useEffect(() => {
    const { values, fill } = latest.current;
    if (data) fill(suggestionsFor(values, data));
  }, [data, latest]);

  // The form below stays usable while this loads. Without an answer, or with nothing worth
  // mentioning in it, no notice is shown.
  if (loading) return <Notice icon={<ActivityIndicator />} text={t('form.prefillLoading')} />;
  if (!data || !hasSuggested(data)) return null;
  return <Notice icon={null} text={t(data.source === 'sibling' ? 'form.prefillSibling' : 'form.prefillAI')} />;
}
