import { Button, type ButtonProps } from './Button';

/** Deletes what the whole page is about: below all that is said of it. */
export const DeleteButton = (props: Pick<ButtonProps, 'title' | 'loading' | 'disabled' | 'onPress'>) => (
  <Button icon="trash" variant="danger" fullWidth {...props} />
);
