/*
 * Only EXTRAORDINARY gets the warning colour; other types, even a missing one, get the info
 * colour.
 */
import { Badge, type BadgeProps } from '@/kit/Badge';
import { wordFor } from './assembly';

interface Props extends Pick<BadgeProps, 'size'> {
  type?: string;
}

/** "Ordinaria" or "Extraordinaria". */
export const TypeBadge = ({ type, size }: Props) => (
  <Badge size={size} variant={type === 'EXTRAORDINARY' ? 'warning' : 'info'} text={wordFor('type', type)} />
);
