import { Button } from '@/kit/Button';
import type { Loadable } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';

interface Props {
  load: Pick<Loadable, 'loading' | 'reload'>;
  text: string;
  retry: string;
}

/** Shown within a card or a dialog in place of what couldn't be loaded. */
export const LoadFailure = ({ load, text, retry }: Props) => (
  <Notice alert tone="danger" text={text}>
    <Button title={retry} variant="outline" size="small" loading={load.loading} onPress={load.reload} />
  </Notice>
);
