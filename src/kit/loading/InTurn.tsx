import { Children, isValidElement, useCallback, useState, type ReactNode } from 'react';
import { useInFront } from '../layout/focus';
import { useLatest } from '../useLatest';
import { LoadingState } from './states';
import type { Loadable } from './useAsyncData';

/** How long, in ms, a block that is still loading may hold back those below it. */
const PATIENCE = 1000;

export interface Block {
  load?: Loadable;
  /** Keeps its place even if it takes long: for the block that people open the page for. */
  stays?: boolean;
}

const propsOf = (block: ReactNode): Block => (isValidElement<Block>(block) ? block.props : {});

function isAwaited(block: ReactNode) {
  const { load } = propsOf(block);
  return !!load && load.loading && !load.loaded && !load.error;
}

/**
 * For a page of blocks with several loads: give each block its own as `load`. A block appears once all above it have
 * loaded, so that no late response moves what somebody is about to press. One that takes too long moves to the end or,
 * with `stays`, no longer holds back the others.
 */
export function InTurn({ children }: { children: ReactNode }) {
  const blocks = Children.toArray(children);
  const latest = useLatest(blocks);
  const [late, setLate] = useState<string[]>([]);
  useInFront(
    useCallback(() => {
      const setAside = () => setLate(latest.current.filter(isAwaited).map(keyOf));
      const timer = setTimeout(setAside, PATIENCE);
      return () => {
        clearTimeout(timer);
        setAside(); // while the screen is hidden, blocks that have loaded since can return to their place
      };
    }, [latest]),
  );

  const isLate = (block: ReactNode) => late.includes(keyOf(block));
  const isMoved = (block: ReactNode) => isLate(block) && !propsOf(block).stays;
  const ordered = [...blocks.filter((block) => !isMoved(block)), ...blocks.filter(isMoved)];
  const awaited = ordered.findIndex((block) => isAwaited(block) && (!isLate(block) || isMoved(block)));
  if (awaited < 0) return ordered;
  return [...ordered.slice(0, awaited + 1), <LoadingState key="rest" variant="cards" />];
}

const keyOf = (block: ReactNode) => (isValidElement(block) ? String(block.key) : '');
