/*
 * Shows the form for a new announcement to those whose role may send one, and redirects everybody
 * else to the inbox. The values live in `useForm`, which gets callbacks here that check them, ask
 * for confirmation and send them. Sending turns the chosen cover into an address first, since the
 * announcement carries that address. Priority and style are linked: a new priority brings its
 * usual style along until the writer has picked a style.
 */
import { useCallback, useRef } from 'react';
import { StyleSheet } from 'react-native';
import type { BroadcastStyle } from '@/api/broadcasts';
import type { MessagePriority, TargetAudience } from '@/api/enums';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Divider } from '@/kit/Divider';
import { Combo } from '@/kit/fields/Combo';
import { Input } from '@/kit/fields/Input';
import { FormScreen } from '@/kit/forms/FormScreen';
import { useForm } from '@/kit/forms/useForm';
import { Notice } from '@/kit/Notice';
import { Redirect } from '@/kit/routing/Redirect';
import type { ScreenProps } from '@/kit/routing/screens';
import { useAuth } from '@/session/session';
import { BroadcastPresentationFields, type CoverChoice } from './BroadcastPresentationFields';
import { PriorityControl } from './PriorityControl';
import { canSendBroadcasts, usesComunicadoGenerator } from './rules';
import {
  CONTENT_MAX,
  presentationFields,
  refusalOr,
  TITLE_MAX,
  useCoverUpload,
  useSendBroadcast,
  usualStyleOf,
  type Presentation,
} from './sending';
import { useAudienceLabel } from './useAudienceLabel';

/**
 * The fields of `Presentation` lie flat beside the others, so that `send` can take out what it
 * handles itself and pass the rest to `presentationFields`.
 */
interface Form extends Presentation {
  title: string;
  content: string;
  targetAudience: TargetAudience;
  priority: MessagePriority;
  /**
   * Holds the choice rather than an address, because a new photo has no address until `send`
   * uploads it.
   */
  cover: CoverChoice;
}

/**
 * The style here must be the usual one for the priority, "classic" for NORMAL. With another pair,
 * `hasPickedStyle` would start as true and no priority would change the style.
 */
const EMPTY: Form = {
  title: '',
  content: '',
  targetAudience: 'ALL',
  priority: 'NORMAL',
  style: 'classic',
  keyFacts: {},
  areaIds: [],
  cover: { kind: 'style' },
  link: null,
};
/**
 * The order in which the audience field offers them.
 */
const AUDIENCES: TargetAudience[] = ['ALL', 'OWNERS', 'RESIDENTS', 'OWNERS_RESIDENTS', 'SECURITY'];

const INBOX = { screen: 'Broadcasts' } as const;

/** Anybody can follow a link here. Those who may not send announcements see their inbox instead. */
export default function CreateBroadcastScreen(props: ScreenProps<'CreateBroadcast'>) {
  // The role is checked outside the form, so that the form's hooks run only for those who may
  // send.
  return canSendBroadcasts(useAuth().hasRole) ? (
    <NewBroadcastForm {...props} />
  ) : (
    <Redirect to="MainTabs" params={INBOX} />
  );
}

function NewBroadcastForm({ navigation }: ScreenProps<'CreateBroadcast'>) {
  const { t } = useTranslation('broadcasts');
  const { hasRole } = useAuth();
  const audienceLabel = useAudienceLabel();
  const upload = useCoverUpload();
  const send = useSendBroadcast();

  const form = useForm(EMPTY, {
    // Of several problems in a field the first is told, so an empty title is reported as missing.
    // Lengths are taken before trimming: 200 letters and a space make 201, which is too long.
    check: ({ title, content }) => ({
      title:
        (!title.trim() && t('create.errorTitleRequired')) ||
        (title.length > TITLE_MAX && t('create.errorTitleTooLong')),
      content:
        (!content.trim() && t('create.errorContentRequired')) ||
        (content.length > CONTENT_MAX && t('create.errorContentTooLong')),
    }),
    // Only a title or a text counts as something written; spaces, or a different audience or style
    // alone, don't.
    changed: ({ title, content }) => !!(title.trim() || content.trim()),
    // The question names the chosen audience and says whether the announcement goes out as urgent,
    // as both are settled once it is sent.
    ask: ({ priority, targetAudience }) => ({
      title: t('create.confirmTitle'),
      message: t(priority === 'URGENT' ? 'create.confirmUrgent' : 'create.confirmNormal', {
        audience: audienceLabel('select', targetAudience),
      }),
      confirmText: t('create.confirmSend'),
    }),
    // `presentation` gathers what isn't named before it: style, key facts, areas and link.
    send: async ({ title, content, targetAudience, priority, cover, ...presentation }) => {
      // This has to come before sending. If the upload fails, the error leaves `send` here and no
      // announcement goes out without its picture.
      const coverUrl = await upload(cover);
      await send({
        title: title.trim(),
        content: content.trim(),
        targetAudience,
        priority,
        coverUrl: coverUrl || undefined,
        ...presentationFields(presentation),
      });
    },
    about: ({ title }) => title,
    success: t('create.successMessage'),
    failure: refusalOr(t('create.errorSendFailed')),
    comesBack: true,
    whenInFront: () => navigation.goBack(),
  });
  const { field, values, set } = form;
  /** Once a style was picked by hand, another priority no longer changes it. */
  const hasPickedStyle = useRef(values.style !== usualStyleOf(values.priority));

  // From NORMAL to URGENT the style becomes "alert", and back again "classic". After a pick by
  // hand only the priority is set.
  const changePriority = (priority: MessagePriority) =>
    set(hasPickedStyle.current ? { priority } : { priority, style: usualStyleOf(priority) });
  const chooseStyle = useCallback(
    (style: BroadcastStyle) => {
      // Picking the style that is already shown counts too: whoever presses "classic" and then
      // chooses URGENT keeps "classic".
      hasPickedStyle.current = true;
      set({ style });
    },
    [set],
  );

  return (
    <FormScreen
      footer={
        <Button
          title={t('create.sendCta')}
          icon="send"
          size="large"
          fullWidth
          loading={form.busy}
          onPress={form.submit}
        />
      }
    >
      <Input
        {...field('title')}
        label={t('create.titleLabel')}
        placeholder={t('create.titlePlaceholder')}
        required
        counted
        maxLength={TITLE_MAX}
        autoCapitalize="sentences"
      />
      <Input
        {...field('content')}
        label={t('create.contentLabel')}
        placeholder={t('create.contentPlaceholder')}
        required
        counted
        multiline
        maxLength={CONTENT_MAX}
        autoCapitalize="sentences"
        style={styles.content}
      />
      <Combo
        {...field('targetAudience')}
        label={t('create.audienceLabel')}
        placeholder={t('create.selectAudience')}
        options={AUDIENCES.map((value) => ({ value, label: audienceLabel('select', value) }))}
      />
      <PriorityControl {...field('priority')} onChange={changePriority} />
      <Notice tone="danger" icon="triangle-alert" alert text={values.priority === 'URGENT' && t('create.urgentNote')} />
      <Divider />
      <BroadcastPresentationFields
        style={values.style}
        onStyle={chooseStyle}
        keyFacts={values.keyFacts}
        onKeyFacts={field('keyFacts').onChange}
        areaIds={values.areaIds}
        onAreaIds={field('areaIds').onChange}
        cover={values.cover}
        onCover={field('cover').onChange}
        link={values.link}
        onLink={usesComunicadoGenerator(hasRole) ? field('link').onChange : undefined}
        disabled={form.busy}
      />
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  content: { minHeight: 150 },
});
