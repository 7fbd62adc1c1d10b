/*
 * Loads the announcement that the route names, lets its text and presentation be corrected, and
 * writes them back. `formOf` turns the record into form values, filling gaps and spreading the key
 * facts over fields of their own; `send` puts them together again for the server. An announcement
 * with an `imageUrl` follows looser rules: it may go without a text, and its cover isn't offered
 * for change. After saving, the screen goes back.
 */
import { useMemo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { broadcastsAPI, type Broadcast } from '@/api/broadcasts';
import { TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Divider } from '@/kit/Divider';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { trimmed, useForm } from '@/kit/forms/useForm';
import { AsyncForm } from '@/kit/loading/AsyncScreen';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import type { ScreenProps } from '@/kit/routing/screens';
import { BroadcastPresentationFields, type CoverChoice } from './BroadcastPresentationFields';
import { PriorityControl } from './PriorityControl';
import { CONTENT_MAX, TITLE_MAX, useCoverUpload } from './sending';
import { normalizeBroadcastStyle } from './styles';

/**
 * Used for the first load and again for `reread`, so both give the form a record of the same
 * shape.
 */
const read = async (id: string) => (await broadcastsAPI.getById(id)).message;

/** Corrects an announcement that was sent. Its recipients stay the same and aren't notified again. */
export default function EditBroadcastScreen({ navigation, route }: ScreenProps<'EditBroadcast'>) {
  const { messageId } = route.params;
  // Coming back to this screen doesn't load the announcement again, which would replace the record
  // under a form that is being filled in.
  const load = useAsyncData(() => read(messageId), [messageId], { reloadOnFocus: false });
  return (
    <AsyncForm load={load}>
      {(message) => <EditBroadcastForm key={message._id} message={message} onSaved={() => navigation.goBack()} />}
    </AsyncForm>
  );
}

/**
 * Turns what the server may leave out into values that the fields can show: no priority becomes
 * NORMAL, an unknown style "classic". Areas without a `spaceId` drop out, as `flatMap` adds
 * nothing for an empty array. A link keeps only its kind and id, and without an id it counts as
 * none.
 */
const formOf = ({ link, coverUrl, areas = [], keyFacts = {}, ...message }: Broadcast) => ({
  title: message.title,
  content: message.content ?? '',
  priority: message.priority ?? 'NORMAL',
  style: normalizeBroadcastStyle(message.style),
  // The key facts are fields of their own, so that saving one keeps what somebody else has corrected in another.
  when: keyFacts.when,
  where: keyFacts.where,
  action: keyFacts.action,
  contact: keyFacts.contact,
  areaIds: areas.flatMap(({ spaceId }) => spaceId || []),
  cover: (coverUrl ? { kind: 'existing', url: coverUrl } : { kind: 'style' }) as CoverChoice,
  link: link?.refId ? { kind: link.kind, refId: link.refId } : null,
});

function EditBroadcastForm({ message, onSaved }: { message: Broadcast; onSaved: () => void }) {
  const { t } = useTranslation('broadcasts');
  const upload = useCoverUpload();
  // Serves twice: as the check before sending, and on each render for the errors at the fields, so
  // a title that is emptied is marked at once.
  const wrongIn = ({ title, content }: { title: string; content: string }) => ({
    title: !title.trim() && t('create.errorTitleRequired'),
    // A printed notice needs no text: its picture holds all of it.
    content: !content.trim() && !message.imageUrl && t('create.errorContentRequired'),
  });
  // `formOf` is passed as a function, not as ready values, so that the form can work out values
  // from a record itself.
  const form = useForm(formOf, {
    record: message,
    // Fetches the announcement as the server holds it now, which may differ from the one this form
    // was opened with.
    reread: ({ _id }) => read(_id),
    check: wrongIn,
    incomplete: t('edit.fixErrors'),
    // Takes out the fields that the server wants in another shape; title, text, priority, style
    // and link stay in `values`.
    send: async ({ cover, when, where, action, contact, areaIds, ...values }) => {
      // A cover that was already there gives back its own address without an upload. If a new
      // photo can't be uploaded, the announcement isn't updated.
      const coverUrl = await upload(cover);
      // Leaves out key facts without a text. With "Torre A" as `where` and the other three blank,
      // `keyFacts` becomes an object with `where` alone.
      const facts = Object.entries(trimmed({ when, where, action, contact })).filter(([, text]) => text);
      // Areas are sent only with the style "maintenance". With another style the list is emptied,
      // which takes away areas chosen under the earlier style.
      await broadcastsAPI.update(message._id, {
        ...trimmed(values),
        coverUrl,
        keyFacts: Object.fromEntries(facts),
        areaIds: values.style === 'maintenance' ? areaIds : [],
      });
    },
    about: ({ title }) => title,
    success: t('edit.saved'),
    failure: t('edit.error'),
    whenInFront: onSaved,
  });
  const { field, values } = form;
  const { when, where, action, contact } = values;
  // The presentation fields expect one object. The memo keeps it the same object until one of the
  // four texts changes. In the other direction `form.set` takes their changes directly, as each
  // key fact is a field of the form.
  const keyFacts = useMemo(() => ({ when, where, action, contact }), [when, where, action, contact]);
  const wrong = wrongIn(values);

  return (
    <FormScreen
      footer={
        <Button
          title={t('edit.save')}
          size="large"
          fullWidth
          disabled={!form.dirty}
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Text style={styles.note}>
        {t('edit.note')}
        {!!message.imageUrl && ` ${t('edit.pictureNote')}`}
      </Text>
      <Input
        {...field('title')}
        error={wrong.title || undefined}
        label={t('create.titleLabel')}
        required
        maxLength={TITLE_MAX}
        autoCapitalize="sentences"
      />
      <Input
        {...field('content')}
        error={wrong.content || undefined}
        label={t('create.contentLabel')}
        required={!message.imageUrl}
        multiline
        maxLength={CONTENT_MAX}
        autoCapitalize="sentences"
        style={styles.content}
      />
      <PriorityControl {...field('priority')} />
      <Divider />
      <BroadcastPresentationFields
        style={values.style}
        onStyle={field('style').onChange}
        keyFacts={keyFacts}
        onKeyFacts={form.set}
        areaIds={values.areaIds}
        onAreaIds={field('areaIds').onChange}
        cover={message.imageUrl ? undefined : values.cover}
        onCover={field('cover').onChange}
        link={values.link}
        onLink={field('link').onChange}
        disabled={form.busy}
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  note: TEXTS.small,
  content: { minHeight: 150 },
});
