/*
 * Renders a controlled group of form fields: a cover picker, a style picker, a script title for
 * one of the styles, and notes. It keeps no state of its own: the values come from the form above
 * and changes go back through the matching callbacks, so the caller decides what is stored. The
 * chosen style also steers the group itself, as it selects the hint under the swatches and whether
 * the script title is asked for.
 */
import { StyleSheet, View } from 'react-native';
import { SPACING } from '@/config/theme';
import { useTranslation } from '@/i18n/text';
import { Input } from '@/kit/fields/Input';
import { StyleSwatches } from '@/kit/fields/StyleSwatches';
import { CoverField, type Cover } from '@/kit/files/CoverField';
import { EventCover } from './EventCover';
import { EVENT_STYLES, STYLE_SWATCHES, type EventStyle } from './styles';

/** Without a picture of its own, an event shows its area. */
export type EventCoverChoice = Cover<'area'>;

interface Props {
  /**
   * With `spaceIcon`, feeds the preview of the area's picture that the cover field shows as its
   * `usual` choice.
   */
  spaceImageUrl?: string;
  spaceIcon?: string;
  cover: EventCoverChoice;
  onCover: (cover: EventCoverChoice) => void;
  style: EventStyle;
  onStyle: (style: EventStyle) => void;
  /**
   * Asked for in the neon style alone. Choosing another style hides the input without calling
   * `onScriptTitle`, so the text stays with the caller and is there again when neon comes back.
   */
  scriptTitle: string;
  onScriptTitle: (text: string) => void;
  notes: string;
  onNotes: (text: string) => void;
  disabled?: boolean;
}

/** The cover, style and notes of a class or event, in every form that creates or edits one. */
export function EventPresentationFields(props: Props) {
  const { spaceImageUrl, spaceIcon, cover, onCover, style, onStyle, disabled } = props;
  const { scriptTitle, onScriptTitle, notes, onNotes } = props;
  // Two keys are built from the style, such as `presentation.styles.neon`, so a new style needs
  // its texts under `styles` and `styleHints` as well.
  const { t } = useTranslation('events');
  return (
    <View style={styles.fields}>
      <CoverField
        label={t('presentation.coverLabel')}
        help={t('presentation.coverHint')}
        cover={cover}
        onCover={onCover}
        usual={{
          kind: 'area',
          label: t('presentation.coverArea'),
          picture: (
            <EventCover spaceImageUrl={spaceImageUrl} spaceIcon={spaceIcon} iconSize={24} style={styles.areaPicture} />
          ),
        }}
        upload={t('presentation.coverUpload')}
        change={t('presentation.coverChange')}
        refused={t('presentation.permMsg')}
        disabled={disabled}
      />
      <StyleSwatches
        label={t('presentation.styleLabel')}
        help={t(`presentation.styleHints.${style}`)}
        value={style}
        onChange={onStyle}
        disabled={disabled}
        options={EVENT_STYLES.map((value) => ({
          value,
          name: t(`presentation.styles.${value}`),
          ...STYLE_SWATCHES[value],
        }))}
      />
      {style === 'neon' && (
        <Input
          label={t('presentation.scriptLabel')}
          placeholder={t('presentation.scriptPlaceholder')}
          maxLength={30}
          autoCapitalize="words"
          value={scriptTitle}
          onChange={onScriptTitle}
          disabled={disabled}
        />
      )}
      <Input
        label={t('presentation.notesLabel')}
        placeholder={t('presentation.notesPlaceholder')}
        help={t('presentation.notesHint')}
        multiline
        maxLength={1000}
        autoCapitalize="sentences"
        value={notes}
        onChange={onNotes}
        disabled={disabled}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fields: { gap: SPACING.lg },
  areaPicture: { flex: 1 },
});
