import type { ComponentProps } from 'react';
import { CardDialog, Sheet } from '../layout/Sheet';
import { FormButtons } from './FormButtons';

type Panel = ComponentProps<typeof Sheet>;
type Buttons = ComponentProps<typeof FormButtons>;

interface Props extends Pick<Panel, 'title' | 'icon' | 'onClose' | 'children'>, Pick<Buttons, 'cancel' | 'danger'> {
  form: { busy: boolean; dirty: boolean; submit: () => void };
  /** The text of the button that sends the form. */
  submit: string;
  /** False lets people close the form while it is being sent. It then tells by itself how that ended. */
  busy?: boolean;
  /** Set this instead of unmounting the dialog, if what was typed is to be there when it is opened again. */
  visible?: boolean;
}

const parts = ({ form, submit, cancel, danger, visible = true, busy = form.busy, ...panel }: Props): Panel => ({
  ...panel,
  visible,
  busy,
  dirty: form.dirty,
  footer: (
    <FormButtons
      title={submit}
      cancel={cancel}
      danger={danger}
      busy={form.busy}
      onSubmit={form.submit}
      onCancel={panel.onClose}
    />
  ),
});

/** A form in a card over the screen: `<FormDialog form={form} title={…} submit={t('save')} onClose={close}>`. */
export const FormDialog = (props: Props) => <CardDialog {...parts(props)} />;

/** The same as a `Sheet`. */
export const FormSheet = (props: Props) => <Sheet {...parts(props)} />;
