import { showSystemAlert } from '@/platform/systemAlert';
import { textOr } from '../values/labels';

type ButtonStyle = 'default' | 'cancel' | 'destructive';
export interface DialogButton {
  text: string;
  style: ButtonStyle;
}
export interface DialogRequest {
  id: number;
  title: string;
  message?: string;
  buttons: DialogButton[];
  /** The button that looks like the main one; -1 for none. */
  primaryIndex: number;
  /** Called with the index of the pressed button, or -1 if the dialog was dismissed. Only the first call counts. */
  resolve: (index: number) => void;
  /** Closes the dialog once the question is pointless. The system's own dialog stays open, without effect. */
  signal?: AbortSignal;
}
type Handler = (request: DialogRequest) => void;

const SYSTEM_BUTTONS = 3;

let handler: Handler | null = null;
let lastId = 0;
let held = false;

/** While the app is blocked, dialogs wait in the app's own host: the system's would cover the blocking screen. */
export const holdDialogs = (hold: boolean) => {
  held = hold;
};

/** Registers the one in-app dialog. */
export function setDialogHandler(next: Handler | null): () => void {
  handler = next;
  return () => {
    if (handler === next) handler = null;
  };
}

const word = (key: 'ok' | 'cancel' | 'confirm', spanish: string) => textOr(`common:dialog.${key}`, spanish);

type Question = Pick<DialogRequest, 'title' | 'message' | 'buttons' | 'primaryIndex' | 'signal'>;

function present({ title, message, buttons, ...rest }: Question) {
  return new Promise<number>((resolve) => {
    if (rest.signal?.aborted) return resolve(-1);
    const ask = () => handler?.({ id: ++lastId, title, message, buttons, resolve, ...rest });
    rest.signal?.addEventListener('abort', () => resolve(-1));
    if ((held || buttons.length > SYSTEM_BUTTONS) && handler) return ask();
    const shown = showSystemAlert({ title, message, buttons: buttons.slice(0, SYSTEM_BUTTONS), onAnswer: resolve });
    if (shown) return;
    if (handler) ask();
    else resolve(-1);
  });
}

/** Shows a dialog with one button. Resolves when it is closed in any way. */
export async function showMessage(title: string, message?: string): Promise<void> {
  await present({ title, message, buttons: [{ text: word('ok', 'Entendido'), style: 'default' }], primaryIndex: 0 });
}

export interface Confirmation {
  title: string;
  message?: string;
  confirmText?: string;
  cancelText?: string;
  destructive?: boolean;
  signal?: AbortSignal;
}

/** Asks a question. True only if the confirming button was pressed. */
export async function confirm({
  title,
  message,
  confirmText,
  cancelText,
  destructive,
  signal,
}: Confirmation): Promise<boolean> {
  const buttons: DialogButton[] = [
    { text: cancelText || word('cancel', 'Cancelar'), style: 'cancel' },
    { text: confirmText || word('confirm', 'Confirmar'), style: destructive ? 'destructive' : 'default' },
  ];
  return (await present({ title, message, buttons, primaryIndex: 1, signal })) === 1;
}

interface Choice<T> {
  title: string;
  message?: string;
  options: { text: string; value: T; style?: ButtonStyle }[];
  /** False adds no button for none of them; going back still chooses none. */
  cancelable?: boolean;
}

/** Shows a dialog with a button for each option. Returns the chosen one's value, or null. */
export async function choose<T>({ title, message, options, cancelable = true }: Choice<T>): Promise<T | null> {
  const buttons = options.map(({ text, value, style = 'default' }) => ({ text, style, value: value as T | null }));
  if (cancelable && !buttons.some(({ style }) => style === 'cancel')) {
    buttons.push({ text: word('cancel', 'Cancelar'), style: 'cancel', value: null });
  }
  const choices = buttons.filter(({ style }) => style !== 'cancel');
  const hasMain = choices.length === 1 && choices[0].style !== 'destructive'; // danger is confirmed in a question of its own
  const primaryIndex = hasMain ? buttons.indexOf(choices[0]) : -1;
  const plain = buttons.map(({ text, style }) => ({ text, style }));
  const chosen = buttons[await present({ title, message, buttons: plain, primaryIndex })];
  return chosen && chosen.style !== 'cancel' ? chosen.value : null;
}

export const dialog = { showMessage, confirm, choose };
