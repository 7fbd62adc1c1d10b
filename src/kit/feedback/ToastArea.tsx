import { BottomToast } from './BottomToast';
import { useShownOnTop } from './shown';
import { TopBanner } from './TopBanner';

/** Shows banner and toast, the latter above `ownFloor`. The app has one area, and each layer over it another. */
export function ToastArea({ ownFloor = 0 }: { ownFloor?: number }) {
  const { toast, banner, floor } = useShownOnTop();
  return (
    <>
      <TopBanner banner={banner} />
      <BottomToast toast={toast} floor={Math.max(floor, ownFloor)} />
    </>
  );
}
