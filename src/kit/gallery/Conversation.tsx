/*
 * Plays a whole conversation from memory: made-up messages fill the list, and what is written in
 * the composer is added after a pause, followed by an answer. The messages, the draft and its
 * files are held in `Conversation`, above both the list and the composer, so they outlast a change
 * of the chips. The chip picks how the list opens and whether the composer or the closed notice
 * stands below it.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Message } from '@/api/intercom';
import type { FilePart } from '@/api/multipart';
import { COLORS, SPACING } from '@/config/theme';
import { formatTime } from '@/i18n/format';
import { ChatComposer } from '../conversation/ChatComposer';
import { ClosedThread } from '../conversation/ClosedThread';
import { MessageBubble } from '../conversation/MessageBubble';
import { SystemNote } from '../conversation/notes';
import { ThreadList } from '../conversation/ThreadList';
import { FilterChips } from '../lists/FilterChips';
import { wait } from './fakes';

const HOUR = 3_600_000;
const PICTURE = { url: '/favicon.ico', mimetype: 'image/x-icon', originalName: 'La entrada.ico' };
const PAPER = { url: '/api/privacy', mimetype: 'application/pdf', originalName: 'Reglamento de copropiedad 2027.pdf' };
/**
 * `EXAMPLES` picks from these with `at % 4`, so the divisor has to follow when a text is added or
 * removed.
 */
const TEXTS = [
  '¿Ya llegó el técnico?',
  'Todavía no. Le aviso apenas entre por la garita.',
  'Gracias 🙏',
  'Está subiendo.',
];

/**
 * Oldest first: message 0 is 180 hours old and message 59 is 3 hours old, counted from when the
 * module was loaded. Even ones are mine, odd ones the other person's. Numbers 19, 39 and 59 are
 * system notes, and 5, 17, 29, 41 and 53 carry a picture and a document.
 */
const EXAMPLES: Message[] = Array.from({ length: 60 }, (_, at) => ({
  _id: String(at),
  content: TEXTS[at % 4],
  senderId: at % 2 ? 'other' : 'me',
  kind: at % 20 === 19 ? 'SYSTEM' : undefined,
  media: at % 12 === 5 ? [PICTURE, PAPER] : [],
  sentAt: new Date(Date.now() - (60 - at) * 3 * HOUR).toISOString(),
}));

const Card = () => <Text style={styles.card}>A report or topic begins with something to read.</Text>;

/** A thread and its composer without a server. In screens, `useThread` connects them to one. */
export function Conversation() {
  // Also the `key` of the list: another choice mounts it anew, since how it opens can only be seen
  // from a fresh start.
  const [opens, setOpens] = useState('newest');
  const [messages, setMessages] = useState(EXAMPLES);
  const [sent, setSent] = useState(0);
  const [text, setText] = useState('');
  const [files, setFiles] = useState<FilePart[]>([{ uri: 'file:///acta.pdf', name: 'Acta.pdf', type: '' }]);
  const [sending, setSending] = useState(false);

  // Appends to the messages as they are at that moment, which matters for the answer that comes
  // seconds later. The length gives a free id, as nothing is ever removed: the first one written
  // gets '60'.
  const write = (message: Partial<Message>) =>
    setMessages((all) => [...all, { _id: String(all.length), sentAt: new Date().toISOString(), ...message }]);
  const send = async () => {
    setSending(true);
    await wait(800);
    write({ senderId: 'me', content: text });
    // Counts only what was sent from here; the answer below is added without it.
    setSent((count) => count + 1);
    setText('');
    setFiles([]);
    // Ends before the second wait, so the next message can be written while the answer is still to
    // come.
    setSending(false);
    await wait(3000);
    write({ senderId: 'other', content: 'Entendido.' });
  };
  return (
    <View style={styles.page}>
      <FilterChips
        value={opens}
        onChange={setOpens}
        options={[
          { value: 'newest', label: 'Opens at the newest' },
          { value: 'top', label: 'Opens at the top' },
          { value: 'closed', label: 'Closed' },
        ]}
        contentContainerStyle={styles.chips}
      />
      <ThreadList
        key={opens}
        messages={messages}
        sent={sent}
        opensAtTop={opens === 'top'}
        news={2}
        header={<Card />}
        empty="Sin mensajes"
        renderMessage={({ kind, content, senderId, media, sentAt }) =>
          kind === 'SYSTEM' ? (
            <SystemNote content={content} time={formatTime(sentAt)} />
          ) : (
            <MessageBubble
              read
              mine={senderId === 'me'}
              senderName="Efraín Batista"
              senderRole="Seguridad"
              content={content}
              media={media}
              time={formatTime(sentAt)}
            />
          )
        }
      />
      {opens === 'closed' ? (
        <ClosedThread text="Este reporte está cerrado." />
      ) : (
        <ChatComposer
          value={text}
          onChangeText={setText}
          attachments={files}
          onRemoveAttachment={(index) => setFiles(files.filter((_, at) => at !== index))}
          placeholder="Escribe un mensaje..."
          sending={sending}
          onSend={() => void send()}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  chips: { paddingHorizontal: SPACING.lg },
  card: { color: COLORS.textSecondary, paddingVertical: SPACING.xl },
});
