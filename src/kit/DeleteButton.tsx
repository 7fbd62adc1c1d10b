import { Button, type ButtonProps } from './Button';

/** Deletes the record that the page is about. Place it at the page's end. */
export const DeleteButton = (props: Pick<ButtonProps, 'title' | 'loading' | 'disabled' | 'onPress'>) => (
  <Button icon="trash" variant="danger" fullWidth {...props} />
);
