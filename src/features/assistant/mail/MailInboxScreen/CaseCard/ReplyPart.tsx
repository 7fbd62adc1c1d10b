/*
 * Folds out a part where a reply to a mail thread is generated, with an optional guideline, and
 * then opened in Gmail. Guideline and draft are held by `useNotes` under the thread's id, and this
 * component keeps only whether the person opened or closed the part. A generated draft goes into
 * the notes first and is drawn from there. No mail is sent from here.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { mailAPI } from '@/api/mail';
import { COLORS, RADIUS, SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Button } from '@/kit/Button';
import { Input } from '@/kit/fields/Input';
import { useAction } from '@/kit/forms/useAction';
import { letterRoom } from '@/kit/layout/letters';
import { openAddress } from '@/kit/routing/openAddress';
import { composeAddress } from '../cases';
import { LinkButton } from './LinkButton';
import { useNotes } from './notes';

interface Props {
  threadId: string;
  /** Whom the case waits for: the reply is written on their behalf. */
  who: string;
  /**
   * Optional, and handed on as it is to `composeAddress`, which has to cope with undefined.
   */
  casilla?: string;
}

/** Has a reply drafted, and opens it in Gmail, from where it can be sent. */
export function ReplyPart({ threadId, who, casilla }: Props) {
  const { t } = useTranslation('adminOps');
  // Each call of `change` below passes a single field and relies on the other being kept: typing a
  // guideline mustn't drop the draft.
  const { notes, change } = useNotes(threadId);
  const { guideline, draft } = notes;
  // Undefined until the person first presses the toggle, which is different from false, where they
  // closed the part.
  const [chosen, setOpen] = useState<boolean>();
  // Without a choice, the part starts open if there is something in it already. `??` rather than
  // `||` lets a choice of false win: with a draft present, closing the part keeps it closed.
  const open = chosen ?? (!!guideline || !!draft);
  // A guideline of nothing but spaces trims to an empty text and is sent as undefined, like none
  // at all.
  const generate = useAction(() => mailAPI.generateReply(threadId, guideline.trim() || undefined), {
    failure: t('mail.reply.error'),
    // The new draft takes the place of the one before. The guideline stays, so it can be adjusted
    // for another try.
    done: (made) => change({ draft: made }),
  });
  // The draft can be selected but not edited here: changes come from a new guideline or are made
  // in Gmail. Its recipient is shown beside the button, before the text is opened there.
  return (
    <View style={styles.part}>
      <LinkButton
        title={t('mail.reply.toggle')}
        icon={open ? 'chevron-down' : 'chevron-right'}
        second="mail"
        color={COLORS.info}
        expanded={open}
        onPress={() => setOpen(!open)}
      />
      {open && (
        <>
          <Text style={styles.help}>{t('mail.reply.help', { who })}</Text>
          <Input
            accessibilityLabel={t('mail.reply.guidelineLabel')}
            placeholder={t('mail.reply.guidelinePlaceholder')}
            multiline
            maxLength={1000}
            autoCapitalize="sentences"
            value={guideline}
            onChange={(text) => change({ guideline: text })}
            style={styles.guideline}
          />
          <View style={styles.row}>
            <Button
              title={draft ? t('mail.reply.regenerate') : t('mail.reply.generate')}
              icon="sparkles"
              size="small"
              loading={generate.busy}
              onPress={generate.run}
            />
            {draft && <Text style={styles.help}>{t('mail.reply.to', { to: draft.to })}</Text>}
          </View>
          {draft && (
            <>
              <Text selectable style={styles.draft}>
                {draft.body}
              </Text>
              <Button
                title={t('mail.reply.openDraft')}
                icon="external-link"
                iconPosition="right"
                variant="outline"
                size="small"
                onPress={() => openAddress(composeAddress(casilla, draft))}
              />
            </>
          )}
        </>
      )}
    </View>
  );
}

/**
 * `maxWidth` makes a long recipient wrap within the row instead of running out of it.
 */
const styles = StyleSheet.create({
  part: { gap: SPACING.md },
  help: { ...TEXTS.small, maxWidth: '100%' },
  // Twice, since the placeholder's lines get both higher and more with larger letters.
  guideline: { minHeight: letterRoom(letterRoom(96)) },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: SPACING.md },
  draft: {
    ...TEXTS.plain,
    padding: SPACING.md,
    borderRadius: RADIUS.md,
    backgroundColor: COLORS.inputBackground,
  },
});
