import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import type { Event } from '@/api/events';
import { Thumbnail } from '@/kit/files/Thumbnail';
import { GradientFill } from '@/kit/GradientFill';
import { mediaUrl } from '@/kit/values/media';
import { SpaceIcon } from '../areas/SpaceIcon';
import type { EventTheme } from './styles';

type Pictures = Pick<Event, 'coverUrl' | 'spaceImageUrl' | 'spaceIcon'>;

/** The event's own picture, else that of its area. */
export const eventCoverUri = ({ coverUrl, spaceImageUrl }: Pictures): string | null =>
  mediaUrl(coverUrl) ?? mediaUrl(spaceImageUrl);

/** What `EventCover` takes to show an event in the colours of its style. */
export const coverOf = ({ event, theme }: { event: Event; theme: EventTheme }) => ({
  coverUrl: event.coverUrl,
  spaceImageUrl: event.spaceImageUrl,
  spaceIcon: event.spaceIcon,
  iconColor: theme.accent,
});

interface Props extends Pictures {
  /** Gives the box its size, which it doesn't have by itself. */
  style?: StyleProp<ViewStyle>;
  iconColor?: string;
  iconSize?: number;
  /** Rendered over the picture. */
  children?: ReactNode;
}

/** The picture of an event; the icon of its area where there is none. */
export function EventCover({ spaceIcon, style, iconColor = '#C9A96E', iconSize = 34, children, ...pictures }: Props) {
  const uri = eventCoverUri(pictures);
  return (
    <View style={[styles.box, style]}>
      <View style={styles.picture}>
        {uri ? (
          <Thumbnail isPicture file={uri}>
            {null}
          </Thumbnail>
        ) : (
          <>
            <GradientFill direction="diagonal" stops={FADE} />
            <View>
              <SpaceIcon fallback name={spaceIcon} size={iconSize} color={iconColor} />
            </View>
          </>
        )}
      </View>
      {children}
    </View>
  );
}

const FADE = [
  { offset: 0, color: '#2A3450' },
  { offset: 1, color: '#151B2E' },
];

const styles = StyleSheet.create({
  box: { backgroundColor: '#151B2E', overflow: 'hidden' },
  picture: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
