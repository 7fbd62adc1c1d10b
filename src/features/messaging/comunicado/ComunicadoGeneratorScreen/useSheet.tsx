import { memo, useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewInstance } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { takePicture } from '@/platform/sharePicture';
import type { Notice } from '../notice';
import type { NoticeLetterhead } from '../records';
import { ComunicadoSheet, SHEET_HEIGHT, SHEET_WIDTH, type SheetProps } from '../sheet/ComunicadoSheet';

/** The sheet follows once the typing rests: fitting a long text takes a while, and no key should wait for it. */
const TYPING_RESTS = 250;
/** So long a device takes at most to show what was laid out. */
const SHOWN_AFTER = 80;

export interface Work {
  notice: Notice;
  letterhead: NoticeLetterhead;
  style: string;
}

/** What the original is set in. */
interface Taken {
  work: Work;
  round: number;
  onFit?: (isWhole: boolean) => void;
}

/** The printed notice: as a preview, and as a picture. */
export function useSheet(work: Work) {
  const [rested, setRested] = useState(work);
  /** Only to take or measure it is the original set anew: the typing would wait for it too. */
  const [taken, setTaken] = useState<Taken>({ work, round: 0 });
  const [isTaking, setTaking] = useState(false);
  const view = useRef<ViewInstance>(null);
  const giveUp = useRef<() => void>(undefined);
  useEffect(() => () => giveUp.current?.(), []);

  useEffect(() => {
    const timer = setTimeout(() => setRested(work), TYPING_RESTS);
    return () => clearTimeout(timer);
  }, [work]);

  const page = () => {
    if (view.current) return view.current;
    throw new Error('The sheet is gone');
  };
  /** Sets the original in exactly this, whatever is typed meanwhile, until `then` has ended. */
  async function set<R>(what: Work, then: (isWhole: boolean) => R | Promise<R>): Promise<R> {
    page();
    setTaking(true);
    try {
      const isWhole = await new Promise<boolean>((onFit, reject) => {
        setTaken(({ round }) => ({ work: what, round: round + 1, onFit }));
        giveUp.current = () => reject(new Error('The sheet went while it was fitted'));
      });
      return await then(isWhole);
    } finally {
      setTaking(false);
    }
  }

  const today = formatDate(new Date(), { day: 'numeric', month: 'short' }).replace('.', '');
  const sheetOf = ({ notice, letterhead, style }: Work) => ({
    ...notice,
    ...letterhead,
    variant: style,
    dateLabel: today,
  });
  const current = isTaking ? taken.work : rested;
  return {
    /** Whether the page has room for everything. */
    measure: (what: Work) => set(what, (isWhole) => isWhole),
    take: (what: Work) =>
      set(what, async () => {
        await new Promise((resolve) => setTimeout(resolve, SHOWN_AFTER));
        return takePicture(page(), { width: SHEET_WIDTH, height: SHEET_HEIGHT });
      }),
    preview: <Preview {...sheetOf(current)} />,
    /** As large as it is printed, in a clip that nobody sees. Its logos have time to load before a picture is taken. */
    original: (
      <View pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants" style={styles.clip}>
        <ComunicadoSheet
          {...sheetOf({ ...taken.work, letterhead: current.letterhead })}
          ref={view}
          round={taken.round}
          onFit={taken.onFit}
        />
      </View>
    ),
  };
}

const Preview = memo(function Preview(props: Omit<SheetProps, 'ref'>) {
  const { t } = useTranslation('adminOps');
  const width = Math.min(320, Math.max(240, useWindowDimensions().width - 34));
  return (
    <View
      accessible
      role="img"
      aria-label={t('comunicado.preview')}
      style={[styles.preview, { width, height: width * 1.5 }]}
    >
      <View style={[styles.scaled, { transform: [{ scale: width / SHEET_WIDTH }] }]}>
        <ComunicadoSheet {...props} />
      </View>
    </View>
  );
});

const styles = StyleSheet.create({
  clip: { position: 'absolute', top: 0, left: 0, width: 1, height: 1, overflow: 'hidden' },
  preview: {
    alignSelf: 'center',
    overflow: 'hidden',
    borderRadius: RADIUS.md,
    outlineWidth: 1,
    outlineStyle: 'solid',
    outlineColor: COLORS.border,
  },
  scaled: { width: SHEET_WIDTH, height: SHEET_HEIGHT, transformOrigin: 'top left' },
});
