import { Button } from '@/kit/Button';
import type { Loadable } from '@/kit/loading/useAsyncData';
import { Notice } from '@/kit/Notice';

interface Props {
  load: Pick<Loadable, 'loading' | 'reload'>;
  text: string;
  retry: string;
}

/** In place of what a card or a dialog needs and didn't get. */
export const LoadFailure = ({ load, text, retry }: Props) => (
  <Notice alert tone="danger" text={text}>
    <Button title={retry} variant="outline" size="small" loading={load.loading} onPress={load.reload} />
  </Notice>
);
