import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import type { KeyFacts } from '@/api/broadcasts';
import type { MessagePriority } from '@/api/enums';
import { SPACING, TEXTS } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Card } from '@/kit/Card';
import { Heading } from '@/kit/Heading';
import { BroadcastPresentationFields } from '../../announcements/BroadcastPresentationFields';
import type { Presentation } from '../../announcements/sending';
import { KEY_FACTS, keyFactsFromCards } from '../../announcements/styles';
import type { SheetCard } from '../sheet/words';
import { Recipients, type NoticeAudience } from './Recipients';

/** What goes with the notice besides its text. */
export interface Delivery extends Omit<Presentation, 'keyFacts'> {
  audience: NoticeAudience;
  priority: MessagePriority;
  /** Chosen by hand: the priority changes it no more. */
  hasOwnStyle: boolean;
  /** Written by hand. The others are told by the highlights. */
  ownFacts: KeyFacts;
}

export const START: Delivery = {
  audience: 'OWNERS_RESIDENTS',
  priority: 'NORMAL',
  style: 'classic',
  areaIds: [],
  link: null,
  hasOwnStyle: false,
  ownFacts: {},
};

export const factsOf = (highlights: readonly SheetCard[], { ownFacts }: Delivery): KeyFacts => ({
  ...keyFactsFromCards(highlights),
  ...ownFacts,
});

interface Props {
  delivery: Delivery;
  highlights: readonly SheetCard[];
  onChange: (changes: Partial<Delivery>) => void;
  isPublished: boolean;
}

/** To whom the notice goes, and how it looks. Drawn anew only when that changes: keys typed beside it don't wait. */
export const DeliveryFields = memo(function DeliveryFields({ delivery, highlights, onChange, isPublished }: Props) {
  const { t } = useTranslation('adminOps');
  const { audience, priority, style, areaIds, link, hasOwnStyle, ownFacts } = delivery;
  const keyFacts = factsOf(highlights, delivery);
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
          onChange({ priority: next, ...(!hasOwnStyle && { style: next === 'URGENT' ? 'alert' : 'classic' }) })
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
