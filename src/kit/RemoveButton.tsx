import type { ComponentProps } from 'react';
import { COLORS } from '@/config/theme';
import { IconButton } from './IconButton';

interface Props extends Pick<
  ComponentProps<typeof IconButton>,
  'accessibilityLabel' | 'disabled' | 'onPress' | 'style'
> {
  /** Not red: for what is taken out of a form, which has no effect until the form is saved. */
  quiet?: boolean;
}

/** The bin beside what it removes. */
export const RemoveButton = ({ quiet, ...button }: Props) => (
  <IconButton icon="trash" variant="ghost" color={quiet ? undefined : COLORS.danger} {...button} />
);
