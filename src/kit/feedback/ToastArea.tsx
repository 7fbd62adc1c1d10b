import { BottomToast } from './BottomToast';
import { useShownOnTop } from './shown';
import { TopBanner } from './TopBanner';

/** Where the banner and the toast are drawn. The screen has one, and each layer above it. */
export function ToastArea({ ownFloor = 0 }: { ownFloor?: number }) {
  const { toast, banner, floor } = useShownOnTop();
  return (
    <>
      <TopBanner banner={banner} />
      <BottomToast toast={toast} floor={Math.max(floor, ownFloor)} />
    </>
  );
}
