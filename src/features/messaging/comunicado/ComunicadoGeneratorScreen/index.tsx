/*
 * Takes an administrator's notes through generating, editing, sharing and publishing one notice.
 * The notes, the worded notice, the delivery choices and the letterhead are state here or in
 * hooks, and the cards below edit them through callbacks. The notice, letterhead and style are
 * bundled into one memoized object, from which the sheet is previewed, measured and photographed.
 * Publishing measures, asks, uploads the picture and then sends the announcement, in that order.
 * Its success ends the editing phase and starts a search for calendar dates in the text.
 */
import { useCallback, useDeferredValue, useMemo, useRef, useState } from 'react';
import { calendarAPI, type CalendarCandidate } from '@/api/calendar';
import { comunicadosAPI } from '@/api/comunicados';
import { useTranslation } from '@/i18n/text';
import { useEventFonts } from '@/kit/displayFonts';
import { confirm, toast } from '@/kit/feedback';
import { FormScreen } from '@/kit/forms/FormScreen';
import { ThoughtBetter, useAction } from '@/kit/forms/useAction';
import { useUnsavedChanges } from '@/kit/forms/useUnsavedChanges';
import type { ScreenProps } from '@/kit/routing/screens';
import { SectionHead } from '@/kit/SectionHead';
import { cut } from '@/kit/values/cut';
import { mediaUrl } from '@/kit/values/media';
import { shareImage, shareRemoteImage } from '@/kit/values/share';
import { broadcastImageFileName } from '../../announcements/rules';
import { CONTENT_MAX, presentationFields, TITLE_MAX, useSendBroadcast } from '../../announcements/sending';
import { DraftCard } from '../DraftCard';
import { LetterheadCard } from '../LetterheadCard';
import { buildContent, EMPTY_NOTICE, noticeOf, textOf } from '../notice';
import { useDraft } from '../useDraft';
import { useLetterhead } from '../useLetterhead';
import { Actions } from './Actions';
import { CalendarDialog } from './CalendarDialog';
import { DeliveryFields, factsOf, START, type Delivery } from './DeliveryFields';
import { Editor } from './Editor';
import { PublishedCard } from './PublishedCard';
import { useSheet, type Work } from './useSheet';
import { WritingCard } from './WritingCard';

/** Makes a notice from rough notes: a sheet to print or share as a picture, and an announcement in the app. */
export default function ComunicadoGeneratorScreen({ navigation }: ScreenProps<'ComunicadoGenerator'>) {
  const { t } = useTranslation('adminOps');
  useEventFonts(); // the official sheet uses one of them
  const [rawText, setRawText] = useState('');
  const [hasResult, setHasResult] = useState(false);
  const [notice, setNotice] = useState(EMPTY_NOTICE);
  const [delivery, setDelivery] = useState(START);
  // Null until the announcement is sent. Once set, it removes the footer and the draft card, ends
  // the warning about unsaved changes and brings up the card for sharing what was published.
  const [published, setPublished] = useState<{ imageUrl: string; title: string } | null>(null);
  const [candidates, setCandidates] = useState<readonly CalendarCandidate[]>([]);

  const { letterhead, change: changeLetterhead } = useLetterhead();
  const draft = useDraft({ rawText, hasResult, notice }, !!published);
  const { style, priority, audience } = delivery;
  const highlights = useDeferredValue(notice.cards); // typing there doesn't wait until the fields below are re-rendered
  // Its identity matters, not just its contents: a new object restarts the preview's timer and
  // makes `publish` upload a new picture. Audience and priority are left out because the sheet
  // doesn't show them, so changing them after a failed sending keeps the uploaded picture.
  const work = useMemo(() => ({ notice, letterhead, style }), [notice, letterhead, style]);
  const sheet = useSheet(work);
  // Merges into the latest state rather than the rendered one, so two changes in a row don't undo
  // each other, and the callback keeps its identity.
  const change = useCallback((changes: Partial<Delivery>) => setDelivery((was) => ({ ...was, ...changes })), []);

  const generate = useAction(
    async (notes: string) => {
      const { comunicado } = await comunicadosAPI.generate(notes);
      // Turned into an error so that the failure text appears and `done` doesn't replace the
      // present notice with an empty one.
      if (!comunicado) throw new Error('An answer without a notice');
      return noticeOf(comunicado);
    },
    {
      failure: t('comunicado.alerts.generateError'),
      done: (worded) => {
        // Replaces the whole notice: generating again also overwrites what was edited by hand in
        // the previous one.
        setNotice(worded);
        setHasResult(true);
      },
    },
  );
  const share = useAction(
    async () => {
      const uri = await sheet.take(work);
      const title = t('comunicado.shareDialogTitle');
      // A share that reports false is treated as a failure, so that the person gets the error
      // text.
      if (!(await shareImage({ uri, name: 'comunicado', title, message: '' }))) throw new Error('Not shared');
    },
    { failure: t('comunicado.alerts.shareError') },
  );

  const subject = notice.subtitle || t('comunicado.defaultTitle');
  const detect = useAction((text: string) => calendarAPI.detect(text), {
    failure: () => null, // the notice was published all the same
    done: (answer) => setCandidates(answer.candidates ?? []),
  });
  const sendOnce = useSendBroadcast();
  /** The uploaded picture. It is used again if sending fails and nothing has changed at the next try. */
  const stored = useRef<{ work: Work; imageUrl: string }>(undefined);
  // The uncut title. The question compares it with `TITLE_MAX`, and `publish` cuts it only for
  // sending.
  const fullTitle = notice.subtitle
    ? t('comunicado.titlePrefix', { subject: notice.subtitle })
    : t('comunicado.defaultTitle');
  // Builds the question from up to three paragraphs. The warnings about a sheet that is too long
  // and about text that will be cut are `false` when they don't apply, and the filter drops them.
  // With a sheet that fits and a short text, just the first paragraph is left.
  const questionOf = (isWhole: boolean) => ({
    title: t('comunicado.alerts.confirmPublishTitle'),
    message: [
      t('comunicado.alerts.confirmPublishMessage', {
        audience: t(`comunicado.audience.${audience}`),
        urgent: priority === 'URGENT' ? t('comunicado.alerts.urgentSuffix') : '',
      }),
      !isWhole && t('comunicado.alerts.sheetTooLong'),
      (fullTitle.length > TITLE_MAX || textOf(notice).length > CONTENT_MAX) && t('comunicado.alerts.textTooLong'),
    ]
      .filter(Boolean)
      .join('\n\n'),
    confirmText: t('comunicado.alerts.publishAction'),
  });
  // Every step reads the values of one render, so the text that is sent and the picture that is
  // uploaded come from the same notice, even though the steps wait in between.
  const publish = useAction(
    async () => {
      // Measured before asking, because the question has to say whether the page holds everything.
      const isWhole = await sheet.measure(work);
      // Leaves the action before anything is uploaded or sent.
      if (!(await confirm(questionOf(isWhole)))) throw new ThoughtBetter();
      const content = buildContent(notice);
      const title = cut(fullTitle, TITLE_MAX);
      // Compared by identity. At a retry with the same object the upload is skipped; after an edit
      // to the notice, letterhead or style the object is a new one and the sheet is photographed
      // again.
      if (stored.current?.work !== work) {
        const { imageUrl } = await comunicadosAPI.uploadImage({ uri: await sheet.take(work) });
        // Kept before sending, so that a failure in the next step doesn't lose the address.
        stored.current = { work, imageUrl };
      }
      const { imageUrl } = stored.current;
      await sendOnce({
        title,
        content,
        targetAudience: audience,
        priority,
        imageUrl,
        ...presentationFields({ ...delivery, keyFacts: factsOf(notice.cards, delivery) }),
      });
      // `text` is meant for the date search alone: it puts the subtitle before the content, since
      // a date may stand in either.
      return { imageUrl, title, text: `${notice.subtitle}\n${content}` };
    },
    {
      about: () => fullTitle,
      failure: t('comunicado.alerts.publishError'),
      success: t('comunicado.alerts.publishedMessage'),
      // Takes `text` out, so that the state holds just the address and the title that sharing
      // needs later.
      done: ({ text, ...sent }) => {
        setPublished(sent);
        draft.published();
        void detect.run(text);
      },
    },
  );

  const sharePublished = useAction(
    async ({ imageUrl, title }: NonNullable<typeof published>) => {
      // Falls back to the address as it was stored when `mediaUrl` returns nothing for it.
      const isShared = await shareRemoteImage(mediaUrl(imageUrl) ?? imageUrl, {
        fileName: broadcastImageFileName(title),
        message: title,
        dialogTitle: t('comunicado.published.share'),
      });
      if (!isShared) throw new Error('Not shared');
    },
    { failure: t('comunicado.alerts.shareError') },
  );

  // Generating is left out and added where it matters, because `WritingCard` shows it in its own
  // way.
  const busy = share.busy || publish.busy || detect.busy || sharePublished.busy;
  // Blanks alone don't count as work, but a result does, even after the notes have been emptied.
  const hasWork = !!rawText.trim() || hasResult;
  useUnsavedChanges(
    hasWork && !published && !busy && !generate.busy,
    draft.isSaving
      ? {
          title: t('comunicado.leave.title'),
          message: t('comunicado.leave.message'),
          confirmText: t('comunicado.leave.confirm'),
        }
      : {}, // the usual question, which says that the changes are lost
  );

  // A kept draft may lack fields, hence the defaults. The delivery choices aren't restored and
  // stay as they are on the screen.
  const recover = (kept: NonNullable<typeof draft.offer>) => {
    setRawText(kept.rawText ?? '');
    setNotice(noticeOf(kept));
    setHasResult(!!kept.hasResult);
    draft.answer();
    toast.success(t('comunicado.draft.recovered'));
  };

  // Absent before there is a notice and after publishing, so a notice can't be sent a second time
  // from here.
  const footer = hasResult && !published && (
    <Actions
      running={share.busy ? 'share' : publish.busy ? 'publish' : undefined}
      disabled={busy || generate.busy}
      onShare={share.run}
      onPublish={publish.run}
    />
  );

  return (
    <FormScreen footer={footer}>
      {/* Not after publishing: this page publishes only one notice. The draft is offered again on the next visit. */}
      {draft.offer && !published && (
        <DraftCard draft={draft.offer} onDiscard={draft.discard} onRecover={() => recover(draft.offer!)} />
      )}
      <LetterheadCard letterhead={letterhead} onChange={changeLetterhead} />
      <WritingCard
        rawText={rawText}
        onChange={setRawText}
        onGenerate={generate.run}
        isGenerating={generate.busy}
        disabled={busy || generate.busy}
      />
      {hasResult && (
        <>
          <SectionHead title={t('comunicado.preview').toUpperCase()} />
          {sheet.preview}
          <Editor notice={notice} onChange={setNotice} />
          <DeliveryFields delivery={delivery} highlights={highlights} onChange={change} isPublished={!!published} />
          {published && (
            <PublishedCard
              busy={busy}
              sharing={sharePublished.busy}
              onShare={() => void sharePublished.run(published)}
              onBack={navigation.goBack}
            />
          )}
        </>
      )}
      {sheet.original}
      {candidates.length > 0 && (
        <CalendarDialog candidates={candidates} source={subject} onClose={() => setCandidates([])} />
      )}
    </FormScreen>
  );
}
