import { memo, useEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View, type ViewInstance } from 'react-native';
import { COLORS, RADIUS } from '@/config/theme';
import { formatDate } from '@/i18n/format';
import { useTranslation } from '@/i18n/text';
import { takePicture } from '@/platform/sharePicture';
import type { Notice } from '../notice';
import type { NoticeLetterhead } from '../records';
import { ComunicadoSheet, SHEET_HEIGHT, SHEET_WIDTH, type SheetProps } from '../sheet/ComunicadoSheet';

/** The preview is updated only so long after the last key: fitting a long text takes a while, and typing would lag. */
const PREVIEW_DELAY = 250;
/** How long a device takes at most to paint what was laid out: a picture taken earlier would be incomplete. */
const PAINTED_AFTER = 80;

export interface Work {
  notice: Notice;
  letterhead: NoticeLetterhead;
  style: string;
}

/** What the full-size sheet shows. */
interface Original {
  work: Work;
  round: number;
  onFit?: (isWhole: boolean) => void;
}

/** The printed notice: as a preview, and as a picture. */
export function useSheet(work: Work) {
  const [previewed, setPreviewed] = useState(work);
  /** Changes only when the sheet is measured or its picture taken: rendering it at each key would slow typing down. */
  const [original, setOriginal] = useState<Original>({ work, round: 0 });
  const [isBusy, setBusy] = useState(false);
  const view = useRef<ViewInstance>(null);
  const giveUp = useRef<() => void>(undefined);
  useEffect(() => () => giveUp.current?.(), []);

  useEffect(() => {
    const timer = setTimeout(() => setPreviewed(work), PREVIEW_DELAY);
    return () => clearTimeout(timer);
  }, [work]);

  const page = () => {
    if (view.current) return view.current;
    throw new Error('The sheet is gone');
  };
  /** Renders `what` at full size and calls `then` once it is fitted. What is typed meanwhile isn't rendered yet. */
  async function renderOriginal<R>(what: Work, then: (isWhole: boolean) => R | Promise<R>): Promise<R> {
    page();
    setBusy(true);
    try {
      const isWhole = await new Promise<boolean>((onFit, reject) => {
        setOriginal(({ round }) => ({ work: what, round: round + 1, onFit }));
        giveUp.current = () => reject(new Error('The screen was closed while the sheet was fitted'));
      });
      return await then(isWhole);
    } finally {
      setBusy(false);
    }
  }

  const today = formatDate(new Date(), { day: 'numeric', month: 'short' }).replace('.', '');
  const sheetOf = ({ notice, letterhead, style }: Work) => ({
    ...notice,
    ...letterhead,
    variant: style,
    dateLabel: today,
  });
  const current = isBusy ? original.work : previewed;
  return {
    /** Whether the page has room for everything. */
    measure: (what: Work) => renderOriginal(what, (isWhole) => isWhole),
    /** Takes the sheet's picture and returns its address. */
    take: (what: Work) =>
      renderOriginal(what, async () => {
        await new Promise((resolve) => setTimeout(resolve, PAINTED_AFTER));
        return takePicture(page(), 'comunicado', { width: SHEET_WIDTH, height: SHEET_HEIGHT });
      }),
    preview: <Preview {...sheetOf(current)} />,
    /** The full-size sheet, hidden. It is always mounted, so that its logos are loaded when a picture is taken. */
    original: (
      <View pointerEvents="none" aria-hidden importantForAccessibility="no-hide-descendants" style={styles.clip}>
        <ComunicadoSheet
          {...sheetOf({ ...original.work, letterhead: current.letterhead })}
          ref={view}
          round={original.round}
          onFit={original.onFit}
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
