import type { ComponentProps } from 'react';
import { COLORS } from '@/config/theme';
import { IconButton } from './IconButton';

interface Props extends Pick<
  ComponentProps<typeof IconButton>,
  'accessibilityLabel' | 'disabled' | 'onPress' | 'style'
> {
  /** Takes something out of a form that isn't saved yet: it stands back behind what is written there. */
  quiet?: boolean;
}

/** The bin beside what it removes. */
export const RemoveButton = ({ quiet, ...button }: Props) => (
  <IconButton icon="trash" variant="ghost" color={quiet ? undefined : COLORS.danger} {...button} />
);
