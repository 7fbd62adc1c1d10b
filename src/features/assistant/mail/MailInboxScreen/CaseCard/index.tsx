/*
 * Renders one mail thread as a card and sends two changes of it to the server: whom it waits for,
 * and whether it is archived. A reassignment shows at once, because the choice is put in the
 * shared notes before the request starts, and it is taken back if the request fails. Archiving
 * shows nothing in advance but a busy button and hands on to onChanged, so that the parent can
 * update its list. Since the card is memoized, it renders again for new props, its own state or a
 * change in its thread's notes.
 */
import { memo, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mailAPI, type MailCase } from '@/api/mail';
import { COLORS, FONTS, SPACING, TEXTS, TYPOGRAPHY } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Badge } from '@/kit/Badge';
import { BadgeLine } from '@/kit/BadgeLine';
import { Card } from '@/kit/Card';
import { afterLostAnswer } from '@/kit/forms/lostAnswer';
import { useAction } from '@/kit/forms/useAction';
import { letterRoom } from '@/kit/layout/letters';
import { openAddress } from '@/kit/routing/openAddress';
import { fmtDay, tipoColor, URGENCY_TONES, urgOf } from '../cases';
import { caption } from './caption';
import { LinkButton } from './LinkButton';
import { useNotes } from './notes';
import { ReplyPart } from './ReplyPart';
import { WaitingFor } from './WaitingFor';

interface Props {
  c: MailCase;
  actors: readonly string[];
  /**
   * Passed on to the reply part unchanged; the card itself makes no use of it.
   */
  casilla?: string;
  /**
   * Belongs to archiving alone. A reassignment does without it, as the chosen name is already on
   * the card by way of the notes.
   */
  onChanged: () => Promise<unknown>;
}

/** A mail thread as a case: what it is about, what comes next, and whom it waits for. */
export const CaseCard = memo(function CaseCard({ c, actors, casilla, onChanged }: Props) {
  const { t } = useTranslation('adminOps');
  const color = tipoColor(c);
  const urgency = urgOf(c);
  // A missing timeline counts as empty. The history button below needs at least two entries, so a
  // single one is not offered.
  const timeline = c.timeline ?? [];
  // Unlike the notes, this is lost when a filter unmounts the card: it comes back with its history
  // closed.
  const [showsHistory, setShowsHistory] = useState(false);
  // The notes are a snapshot for this render, while read fetches the current state of the store.
  // Callbacks that finish later need read, because the snapshot they closed over may be outdated
  // by then.
  const { notes, read, change } = useNotes(c.threadId);
  // A choice made here wins over the server's value, which wins over the empty text. With "Ana"
  // from the server, the card shows "Ana"; after a press on "Luis" it shows "Luis", even while c
  // still says "Ana".
  const actor = notes.picked ?? c.esperandoA ?? '';

  /** After a lost response, looks whether the server has made the change. */
  const unlessStored = (isStored: (now: MailCase) => boolean) =>
    afterLostAnswer(async () =>
      (await mailAPI.getCases()).cases?.some((each) => each.threadId === c.threadId && isStored(each)),
    );
  // The second parameter is not sent. It is there so that run accepts the earlier choice and the
  // failure handler below receives it along with the name. The check after a lost response
  // compares the stored name with the one that was sent.
  const setEsperando = (who: string, _before?: string) =>
    mailAPI.setEsperando(c.threadId, who).catch(unlessStored(({ esperandoA }) => esperandoA === who));
  // A case may come without the archived field, so it is turned into a boolean before the
  // comparison. Otherwise a reopened case with the field missing would not count as stored, since
  // undefined is not false.
  const setArchived = (archived: boolean) =>
    mailAPI.setArchived(c.threadId, archived).catch(unlessStored((now) => !!now.archived === archived));

  const reassign = useAction(setEsperando, {
    busyKey: () => Symbol(), // each pick is sent, however soon it follows another
    about: () => c.titulo,
    success: (_, who) => t('mail.case.reassigned', { who }),
    // If the failed choice was the first one, before is undefined: the store then holds no choice
    // and the card falls back to the server's name. If "Luis" fails after "Eva" was chosen, the
    // store says "Eva", so nothing is taken back.
    failure: (_, who, before) => {
      if (read().picked === who) change({ picked: before }); // unless another one was picked since
      return t('mail.case.reassignError');
    },
  });
  // Has no busy key of its own, unlike the reassignment; its busy state disables the button and
  // changes the title while a request runs.
  const archive = useAction(setArchived, {
    success: (_, archived) => (archived ? t('mail.case.archived') : t('mail.case.reopened')),
    failure: t('mail.case.updateError'),
    about: () => c.titulo,
    done: onChanged,
  });
  // A single mail gives one day, such as "4 ene". With three mails from 2027-01-04 to 2027-01-09,
  // both ends are formatted and joined to "4 ene–9 ene". A date that can't be read appears as it
  // came.
  const days = [c.fechaMin, ...(c.n > 1 ? [c.fechaMax] : [])].map(fmtDay).join('–');

  return (
    <Card gap={SPACING.md} variant="outlined" style={[styles.card, { borderLeftColor: color }]}>
      <BadgeLine end={<Text style={styles.muted}>{`${t('mail.case.mails', { count: c.n })} · ${days}`}</Text>}>
        <Badge size="small" color={color} text={c.estadoLabel || c.estado || ''} />
        {!!c.categoria && <Badge size="small" variant="accent" text={c.categoria} />}
        <Badge size="small" variant={URGENCY_TONES[urgency]} text={t(`mail.urgency.${urgency}`)} />
      </BadgeLine>
      <Text role="heading" aria-level={3} style={styles.title}>
        {c.titulo}
      </Text>
      {!!c.refiere && (
        <Text style={styles.text}>
          {t('mail.case.refers')} <Text style={styles.strong}>{c.refiere}</Text>
        </Text>
      )}
      {!!c.novedad && (
        <Text style={styles.text}>
          <Text style={styles.muted}>{t('mail.case.latest')}</Text> {c.novedad}
        </Text>
      )}
      <View style={[styles.meta, styles.ruled]}>
        <View style={styles.next}>
          <Text style={[caption, { color: COLORS.success }]}>{t('mail.case.nextAction')}</Text>
          <Text style={styles.action}>{c.accionSugerida || '—'}</Text>
        </View>
        <WaitingFor
          actor={actor}
          actors={actors}
          color={color}
          chosen={c.esperandoManual}
          onChoose={(who) => {
            // Changes the store first, so that the new name is on the card before the server
            // answers.
            change({ picked: who });
            // Although the store has just changed, notes is still this render's snapshot, so
            // notes.picked is the choice from before the press. That is the value to return to on
            // failure; read().picked would already give the new name.
            void reassign.run(who, notes.picked);
          }}
        />
      </View>
      {c.puedeResponder && (
        <View style={[styles.ruled, styles.tight]}>
          <ReplyPart threadId={c.threadId} who={actor} casilla={casilla} />
        </View>
      )}
      <View style={[styles.actions, styles.ruled, styles.tight]}>
        <LinkButton
          role="link"
          title={t('mail.case.viewThread')}
          icon="external-link"
          color={COLORS.textAccent}
          onPress={() => openAddress(c.gmailLink)}
        />
        {timeline.length > 1 && (
          <LinkButton
            title={t('mail.case.timeline', { count: timeline.length })}
            icon="history"
            color={COLORS.textSecondary}
            expanded={showsHistory}
            onPress={() => setShowsHistory(!showsHistory)}
          />
        )}
        <View style={styles.end}>
          <LinkButton
            title={archive.busy ? t('mail.case.saving') : c.archived ? t('mail.case.reopen') : t('mail.case.markDone')}
            icon={c.archived ? 'undo-2' : 'check'}
            color={c.archived ? COLORS.textSecondary : COLORS.success}
            disabled={archive.busy}
            onPress={() => void archive.run(!c.archived)}
          />
        </View>
      </View>
      {showsHistory &&
        timeline.map(({ d, who, what }, at) => (
          <View key={at} style={styles.past}>
            <Text style={[styles.muted, styles.day]}>{fmtDay(d)}</Text>
            <View style={styles.entry}>
              <Text style={styles.strong}>{who}</Text>
              {!!what && <Text style={styles.text}>{what}</Text>}
            </View>
          </View>
        ))}
    </Card>
  );
});

/**
 * Where ruled and tight are combined, tight has to come later in the list: both set paddingTop,
 * and the later style wins.
 */
const styles = StyleSheet.create({
  card: { borderLeftWidth: 4 },
  end: { marginLeft: 'auto' },
  muted: TEXTS.small,
  title: { ...TYPOGRAPHY.bodyLg, fontFamily: FONTS.semiBold, color: COLORS.text },
  text: { ...TYPOGRAPHY.bodySm, color: COLORS.text },
  strong: { ...TYPOGRAPHY.bodySm, fontFamily: FONTS.semiBold, color: COLORS.text },
  ruled: { paddingTop: SPACING.md, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: COLORS.border },
  // Small buttons bring some padding of their own.
  tight: { paddingTop: SPACING.xs, marginBottom: -SPACING.sm },
  meta: { flexDirection: 'row', flexWrap: 'wrap', columnGap: SPACING.lg, rowGap: SPACING.md },
  next: { flexGrow: 1, flexShrink: 1, flexBasis: letterRoom(140), gap: SPACING.sm },
  action: TEXTS.plain,
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: SPACING.lg },
  past: { flexDirection: 'row', gap: SPACING.md },
  day: { width: letterRoom(56) },
  entry: { flex: 1 },
});
