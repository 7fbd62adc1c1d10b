import { useFiles } from '../files/useFiles';
import { ChatComposer, MAX_CHAT_ATTACHMENTS } from './ChatComposer';
import { changeDraft, useDraft, type Draft } from './drafts';

interface Props {
  draftKey: string;
  send: (draft: Draft) => void;
  placeholder: string;
  maxLength?: number;
  /** What can be attached: any files of the device unless set. */
  attach?: Parameters<ReturnType<typeof useFiles>['add']>[0];
}

/** The composer of a `useThread`. Only this is re-rendered while somebody types. */
export function ThreadComposer({ draftKey, send, attach = { from: 'documents' }, ...rest }: Props) {
  const draft = useDraft(draftKey);
  const files = useFiles({
    value: draft.files,
    onChange: (next) => changeDraft(draftKey, () => ({ files: next })),
    max: MAX_CHAT_ATTACHMENTS,
  });
  return (
    <ChatComposer
      {...rest}
      value={draft.text}
      onChangeText={(text) => changeDraft(draftKey, () => ({ text }))}
      attachments={draft.files}
      onAttach={() => void files.add(attach)}
      onRemoveAttachment={files.remove}
      sending={draft.sending}
      onSend={() => send(draft)}
    />
  );
}
