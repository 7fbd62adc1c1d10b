/*
 * Edits how a notice goes out as an announcement, holding no state of its own: each field reports
 * a partial change, which the parent has to merge into `delivery`. Two values follow others until
 * they are set by hand. The style follows the priority while `hasOwnStyle` is false, and each key
 * fact follows the highlights until it is in `ownFacts`. After publishing, the recipients are
 * locked and the card with the app's view is gone.
 */
import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { KeyFacts } from '@/api/broadcasts';
import type { MessagePriority } from '@/api/enums';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { BroadcastPresentationFields } from '../../announcements/BroadcastPresentationFields';
import { usualStyleOf, type Presentation } from '../../announcements/sending';
import { KEY_FACTS, keyFactsFromCards } from '../../announcements/styles';
import type { SheetCard } from '../sheet/words';
import { Recipients, type NoticeAudience } from './Recipients';

/** The announcement that carries the notice: its recipients, priority and look in the app. */
export interface Delivery extends Omit<Presentation, 'keyFacts'> {
  audience: NoticeAudience;
  priority: MessagePriority;
  /** The style was picked by hand: another priority no longer changes it. */
  hasOwnStyle: boolean;
  /** The key facts that were written by hand. All others are taken from the notice's highlights. */
  ownFacts: KeyFacts;
}

/**
 * As `hasOwnStyle` is false here, the first change of priority replaces the classic style with the
 * usual one for that priority.
 */
export const START: Delivery = {
  audience: 'OWNERS_RESIDENTS',
  priority: 'NORMAL',
  style: 'classic',
  areaIds: [],
  link: null,
  hasOwnStyle: false,
  ownFacts: {},
};

/**
 * The order matters: facts written by hand are spread last and win. An emptied one wins too,
 * because its key is still there, so the highlight's value doesn't return.
 */
export const factsOf = (highlights: readonly SheetCard[], { ownFacts }: Delivery): KeyFacts => ({
  ...keyFactsFromCards(highlights),
  ...ownFacts,
});

interface Props {
  delivery: Delivery;
  highlights: readonly SheetCard[];
  /**
   * Needs a stable identity between renders, or the memoized fields render again each time.
   */
  onChange: (changes: Partial<Delivery>) => void;
  isPublished: boolean;
}

/** The fields of `Delivery`. Memoized, so that typing in the notice's text doesn't re-render them. */
export const DeliveryFields = memo(function DeliveryFields({ delivery, highlights, onChange, isPublished }: Props) {
  const { t } = useTranslation('adminOps');
  const { audience, priority, style, areaIds, link, hasOwnStyle, ownFacts } = delivery;
  const keyFacts = factsOf(highlights, delivery);
  // The fields hand back the whole set of facts, so only those that differ from what is shown
  // count as written by hand. If two are shown and one is edited, that one goes into `ownFacts`
  // and the other keeps following the highlights. A fact that is once in there stays, even if it
  // later equals the highlight.
  const keepOwn = (next: KeyFacts) => {
    const written = KEY_FACTS.filter(([fact]) => next[fact] !== keyFacts[fact]).map(([fact]) => [fact, next[fact]]);
    onChange({ ownFacts: { ...ownFacts, ...Object.fromEntries(written) } });
  };
  return (
    <>
      <Recipients
        audience={audience}
        onAudience={(next) => onChange({ audience: next })}
        priority={priority}
        onPriority={(next) =>
          onChange(hasOwnStyle ? { priority: next } : { priority: next, style: usualStyleOf(next) })
        }
        disabled={isPublished}
      />
      {!isPublished && (
        <Card variant="elevated" gap={SPACING.md}>
          <Heading>{t('comunicado.appViewTitle')}</Heading>
          <Text style={styles.hint}>{t('comunicado.appViewHint')}</Text>
          <BroadcastPresentationFields
            style={style}
            onStyle={(next) => onChange({ style: next, hasOwnStyle: true })}
            keyFacts={keyFacts}
            onKeyFacts={keepOwn}
            areaIds={areaIds}
            onAreaIds={(next) => onChange({ areaIds: next })}
            link={link}
            onLink={(next) => onChange({ link: next })}
          />
        </Card>
      )}
    </>
  );
});

const styles = StyleSheet.create({ hint: TEXTS.small });
