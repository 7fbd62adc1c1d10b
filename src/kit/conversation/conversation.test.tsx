/*
 * Checks how a thread is drawn: the day rows put between messages, when the composer lets a
 * message go, and what a bubble shows, says to screen readers and opens. The components are
 * rendered for real and found by their Spanish labels, so a changed translation can fail these
 * tests too. Only callbacks, `fetch` and the opening of links are replaced.
 */
import { Linking } from 'react-native';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { initI18n } from '@/i18n/i18n';
import { ChatComposer } from './ChatComposer';
import { MessageBubble } from './MessageBubble';
import { buildChatRows } from './rows';

// Has to run before anything renders, since the queries look for Spanish texts. Returning the
// result lets Jest wait if it is a promise.
beforeAll(() => initI18n('es'));

test('each day is shown before its first message, by Panama’s midnight', () => {
  // `_id` is optional so that the last message can go without one.
  const at = (sentAt: string, _id?: string) => ({ _id, sentAt });
  const rows = buildChatRows([
    at('', 'undated'),
    at('2026-03-10T15:00:00Z', 'a'),
    at('2026-03-11T04:50:00Z', 'b'), // 23:50 in Panama
    at('2026-03-11T05:10:00Z', 'c'),
    at('2026-03-11T06:00:00Z'),
  ]);
  // The undated message gets no day row, as its day key equals the empty starting value. Message
  // c, at 00:10 in Panama, opens the second day. The message without an id is named by its index
  // among the messages, 4, not among the rows, 6.
  expect(rows.map(({ key }) => key)).toEqual(['undated', 'day-2026-03-10', 'a', 'b', 'day-2026-03-11', 'c', 'msg-4']);
  expect(rows[1]).toMatchObject({ label: expect.stringMatching(/10 mar/) });
  expect(buildChatRows([])).toEqual([]);
});

describe('the composer', () => {
  const file = { uri: 'file:///a.pdf', name: 'a.pdf', type: 'application/pdf' };
  // Each row gives a name, the props and whether a press may send.
  test.each([
    ['blanks', { value: '  \n' }, false],
    ['a text', { value: ' Hola ' }, true],
    ['a file alone', { value: '', attachments: [file] }, true],
    ['a text while another is being sent', { value: 'Hola', sending: true }, false],
  ])('%s', async (_name, props, canSend) => {
    const onSend = jest.fn();
    await render(<ChatComposer onChangeText={jest.fn()} onSend={onSend} onAttach={jest.fn()} {...props} />);
    // Only the last row has the `sending` key, and the button's label changes with it.
    const isSending = 'sending' in props;
    await fireEvent.press(screen.getByRole('button', { name: isSending ? 'Enviando mensaje' : 'Enviar mensaje' }));
    expect(onSend).toHaveBeenCalledTimes(canSend ? 1 : 0);
    // Attaching is blocked only while sending; a missing state counts as enabled.
    expect(screen.getByRole('button', { name: 'Adjuntar archivo' }).props.accessibilityState?.disabled ?? false).toBe(
      isSending,
    );
    expect(screen.queryByRole('button', { name: 'Quitar a.pdf' })).toBeNull(); // needs `onRemoveAttachment`
  });
});

describe('a bubble', () => {
  // `getBy` queries throw when nothing matches, so they are assertions even without `expect`.
  test('shows whether an own message was read, and who has sent the others', async () => {
    const { rerender } = await render(<MessageBubble mine read content="Hola" time="09:05" senderName="Ana" />);
    screen.getByText('09:05 ✓✓');
    screen.getByLabelText('09:05, Leído');
    expect(screen.queryByText(/Ana/)).toBeNull();
    await rerender(<MessageBubble read content="Hola" time="09:05" senderName="Ana" senderRole="Seguridad" />);
    screen.getByText('09:05');
    screen.getByText('Ana (Seguridad)');
    // A role without a name isn't shown.
    await rerender(<MessageBubble content="Hola" senderName="" senderRole="Seguridad" />);
    expect(screen.queryByText(/Seguridad/)).toBeNull();
  });

  test('is heard with the name of who wrote it, also where it shows none', async () => {
    const { rerender } = await render(<MessageBubble mine content="Hola" senderName="Ana" />);
    screen.getByLabelText('Tú: Hola');
    await rerender(<MessageBubble content="Hola" heardName="Ana" />);
    screen.getByLabelText('Ana: Hola');
    // With pictures alone there is no text to carry the label, so the name appears as a text of
    // its own.
    await rerender(<MessageBubble heardName="Ana" media={[{ url: 'https://x.pa/1', mimetype: 'image/png' }]} />);
    screen.getByText('Ana');
    await rerender(<MessageBubble content="Hola" senderName="Ana" heardName="Ana" />);
    expect(screen.queryByLabelText(/Ana/)).toBeNull(); // it is read above the message
  });

  test('shows pictures in the app, and leaves the rest to the system', async () => {
    const open = jest.spyOn(Linking, 'openURL').mockResolvedValue();
    // Answers in place of the network, so no real request is made.
    jest.spyOn(globalThis, 'fetch').mockResolvedValue({ status: 200 } as Response);
    const onOpenImage = jest.fn();
    // The last entry has neither address nor name: it is listed as "Archivo" and, though its type
    // is an image, as a link.
    const media = [
      { url: 'https://x.pa/1', mimetype: 'image/png', originalName: 'sala.png' },
      { url: 'https://x.pa/2', mimetype: 'application/pdf', filename: 'acta.pdf' },
      { url: '', mimetype: 'image/png' },
    ];
    await render(<MessageBubble media={media} onOpenImage={onOpenImage} />);
    await fireEvent.press(screen.getByRole('button', { name: 'Ver imagen sala.png' }));
    expect(onOpenImage).toHaveBeenCalledWith('https://x.pa/1', 'sala.png');
    await fireEvent.press(screen.getByRole('link', { name: 'Abrir Archivo' }));
    await fireEvent.press(screen.getByRole('link', { name: 'Abrir acta.pdf' }));
    // Lets pending promises finish, since a link may open only after the press has returned.
    await new Promise((done) => setTimeout(done));
    // One call in all: pressing the entry with the empty address opened nothing, and the picture
    // went to `onOpenImage`.
    expect(open.mock.calls).toEqual([['https://x.pa/2']]);
  });
});
