/*
 * Draws the part of the announcement form that decides its look and its extras. The form's values
 * live in the parent: each field shows what comes in through the props and reports a change
 * through its callback, so nothing changes on screen until the parent passes the new value back.
 * Only the choices for areas and links are loaded here, each by its own field, and those fields
 * stay hidden while there is nothing to choose from. The style steers the rest: it picks the hint,
 * the banner offered in place of a photo, and whether areas are asked for.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { assemblyAPI, type Assembly } from '@/api/assembly';
import type { BroadcastLink, BroadcastStyle, KeyFacts } from '@/api/broadcasts';
import { eventsAPI, type Event } from '@/api/events';
import { spacesAPI } from '@/api/spaces';
import { fallBackTo } from '@/config/log';
import { SPACING } from '@/config/theme';
import { formatDayTimeLabel } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import type { EVENT_FONTS } from '@/kit/displayFonts';
import { ChoiceChips } from '@/kit/fields/ChoiceChips';
import { Combo } from '@/kit/fields/Combo';
import { FieldFrame } from '@/kit/fields/FieldFrame';
import { Input } from '@/kit/fields/Input';
import { StyleSwatches } from '@/kit/fields/StyleSwatches';
import { CoverField, type Cover } from '@/kit/files/CoverField';
import { Icon } from '@/kit/Icon';
import { useAsyncData } from '@/kit/loading/useAsyncData';
import { BROADCAST_STYLES, BROADCAST_THEMES, FACT_MAX, KEY_FACTS } from './styles';

/** The picture of an announcement: a photo or, without one, the banner of its style. */
export type CoverChoice = Cover<'style'>;

interface Props {
  style: BroadcastStyle;
  /** Also called when the chosen one is pressed again. */
  onStyle: (style: BroadcastStyle) => void;
  keyFacts: KeyFacts;
  /**
   * Receives the whole set of facts, not just the changed one.
   */
  onKeyFacts: (facts: KeyFacts) => void;
  /** In the order in which they were ticked. */
  areaIds: string[];
  onAreaIds: (ids: string[]) => void;
  /** Left out, the form has no field for the picture. */
  cover?: CoverChoice;
  /**
   * The picture field needs both this and `cover`; with only one of them it is left out.
   */
  onCover?: (cover: CoverChoice) => void;
  link?: BroadcastLink | null;
  /** Left out, the form has no field for the link. */
  onLink?: (link: BroadcastLink | null) => void;
  disabled?: boolean;
}

/**
 * Typefaces for the names on the style swatches. A style that isn't listed passes undefined as its
 * face.
 */
const FACES: Partial<Record<BroadcastStyle, keyof typeof EVENT_FONTS>> = { official: 'serif', celebration: 'poster' };

/**
 * The fields for an announcement's style, picture, key facts, areas and link. Memoized, so that typing in the fields
 * above doesn't re-render them: pass callbacks that stay the same.
 */
export const BroadcastPresentationFields = memo(function BroadcastPresentationFields(props: Props) {
  const { style, onStyle, keyFacts, onKeyFacts, areaIds, onAreaIds, cover, onCover, link, onLink, disabled } = props;
  const { t } = useTranslation('broadcasts');
  // Typing in a fact hands on a copy of `keyFacts` with that one key replaced. Emptying the input
  // therefore stores an empty string and keeps the key. Two changes made before the parent passes
  // new facts would both start from the same old object.
  return (
    <View style={styles.fields}>
      <StyleSwatches
        label={t('presentation.styleLabel')}
        help={t(`presentation.styleHints.${style}`)}
        value={style}
        onChange={onStyle}
        disabled={disabled}
        options={BROADCAST_STYLES.map((value) => {
          // The swatch takes its colours from the same theme entry as `StyleBanner`, so the two
          // match.
          const { icon, banner } = BROADCAST_THEMES[value];
          return {
            value,
            name: t(`presentation.styles.${value}`),
            caption: t(`presentation.stylesShort.${value}`),
            background: banner.bg,
            color: banner.text,
            face: FACES[value],
            icon,
          };
        })}
      />
      {cover && onCover && (
        <CoverField
          label={t('presentation.coverLabel')}
          help={t('presentation.coverHint')}
          cover={cover}
          onCover={onCover}
          usual={{ kind: 'style', label: t('presentation.coverStyle'), picture: <StyleBanner style={style} /> }}
          upload={t('presentation.coverUpload')}
          change={t('presentation.coverChange')}
          refused={t('presentation.permMsg')}
          disabled={disabled}
        />
      )}
      <FieldFrame label={t('presentation.keyFactsLabel')} help={t('presentation.keyFactsHint')}>
        <View style={styles.facts}>
          {KEY_FACTS.map(([fact, icon]) => (
            <Input
              key={fact}
              icon={icon}
              accessibilityLabel={t(`presentation.facts.${fact}`)}
              placeholder={t(`presentation.factPlaceholders.${fact}`)}
              maxLength={FACT_MAX}
              autoCapitalize="sentences"
              value={keyFacts[fact] ?? ''}
              onChange={(text) => onKeyFacts({ ...keyFacts, [fact]: text })}
              disabled={disabled}
            />
          ))}
        </View>
      </FieldFrame>
      <AreasField isWanted={style === 'maintenance'} value={areaIds} onChange={onAreaIds} disabled={disabled} />
      {onLink && <LinkField value={link ?? null} onChange={onLink} disabled={disabled} />}
    </View>
  );
});

/**
 * Stands for "no photo" in the picture field. It has no size of its own: `flex: 1` makes it fill
 * the frame it is put in.
 */
function StyleBanner({ style }: { style: BroadcastStyle }) {
  const { icon, banner } = BROADCAST_THEMES[style];
  return (
    <View style={[styles.banner, { backgroundColor: banner.bg }]}>
      <Icon name={icon} size={24} color={banner.text} />
    </View>
  );
}

/**
 * What a field needs to be controlled from outside; `V` is the type of its value.
 */
interface FieldOf<V> {
  value: V;
  onChange: (value: V) => void;
  disabled?: boolean;
}

/** The common areas that a maintenance affects. Stays mounted for other styles, and loads them only once. */
function AreasField({ isWanted, ...field }: FieldOf<string[]> & { isWanted: boolean }) {
  const { t } = useTranslation('broadcasts');
  // Turns true once areas have arrived and is never reset, which keeps `enabled` false from then
  // on.
  const [isLoaded, setLoaded] = useState(false);
  // Nothing is requested until maintenance is first chosen. After that the field relies on the
  // hook holding on to its data while disabled, because the chips are drawn from `spaces` every
  // time.
  const { data: spaces } = useAsyncData(async () => (await spacesAPI.getAll(true)).spaces, [], {
    initial: [],
    enabled: isWanted && !isLoaded,
    reloadOnFocus: false,
  });
  // Setting state during render is allowed here because the condition ends it: React renders again
  // at once, and by then `isLoaded` is true. An empty list doesn't count as loaded.
  if (spaces.length && !isLoaded) setLoaded(true);
  // Hiding the chips doesn't call `onChange`, so areas already ticked stay in the parent's state
  // when another style is chosen.
  if (!isWanted || !spaces.length) return null;
  return (
    <ChoiceChips
      multiple
      label={t('presentation.areasLabel')}
      help={t('presentation.areasHint')}
      options={spaces.map(({ _id, name }) => ({
        value: _id,
        label: name,
        color: BROADCAST_THEMES.maintenance.banner.bg,
      }))}
      {...field}
    />
  );
}

/**
 * Stands for "no link" among the options, as they are identified by strings. It has no colon, so
 * it can't equal a `kind:id` value.
 */
const NO_LINK = '__none__';
/**
 * Assemblies in any other status aren't offered.
 */
const OPEN: Assembly['status'][] = ['DRAFT', 'CONVENED', 'IN_PROGRESS', 'SUSPENDED'];

/** Chooses what the announcement's button opens. An event that is over stays linked until another is chosen. */
function LinkField({ value, onChange, disabled }: FieldOf<BroadcastLink | null>) {
  const { t } = useTranslation('broadcasts');
  const { data } = useAsyncData(
    async () => {
      // Each request has its own fallback, so if one fails, its list is empty and the other is
      // still offered. Without the fallbacks, `Promise.all` would reject and both would be lost.
      const [assemblies, events] = await Promise.all([
        assemblyAPI.getAll().then((answer) => answer.assemblies ?? [], fallBackTo([])),
        eventsAPI.list().then((answer) => answer.events ?? [], fallBackTo([])),
      ]);
      return { assemblies: assemblies.filter(({ status }) => OPEN.includes(status)), events };
    },
    [],
    { initial: { assemblies: [] as Assembly[], events: [] as Event[] }, reloadOnFocus: false },
  );
  // Kind and id are packed into one string: an event with the id `42` becomes `EVENT:42`. The
  // current link is written the same way for the comparison, so the two formats must change
  // together.
  const options = [
    ...data.assemblies.map(({ _id, title }) => ({
      value: `ASSEMBLY:${_id}`,
      label: t('presentation.linkAssembly', { name: title }),
    })),
    ...data.events.map(({ _id, description, startTime }) => ({
      value: `EVENT:${_id}`,
      label: t('presentation.linkEvent', {
        name: description || t('presentation.linkEventFallback'),
        when: formatDayTimeLabel(startTime),
      }),
    })),
  ];
  // Also the case until the lists arrive. A link that is already set is left as it is, since
  // nothing calls `onChange`.
  if (!options.length) return null;
  return (
    <Combo
      label={t('presentation.linkLabel')}
      help={t('presentation.linkHint')}
      disabled={disabled}
      options={[{ value: NO_LINK, label: t('presentation.linkNone') }, ...options]}
      value={value ? `${value.kind}:${value.refId}` : NO_LINK}
      onChange={(chosen) => {
        // `EVENT:42` splits into `EVENT` and `42`. Only the first two parts are used, so ids must
        // not contain a colon.
        const [kind, refId] = chosen.split(':');
        // The test is on the whole string, because `NO_LINK` would split into a meaningless kind
        // and no id.
        onChange(chosen === NO_LINK ? null : { kind: kind as BroadcastLink['kind'], refId });
      }}
    />
  );
}

const styles = StyleSheet.create({
  fields: { gap: SPACING.lg },
  banner: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  facts: { gap: SPACING.sm },
});
