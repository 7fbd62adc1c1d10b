import { Children, isValidElement, useCallback, useState, type ReactNode } from 'react';
import { useInFront } from '../layout/focus';
import { useLatest } from '../useLatest';
import { LoadingState } from './states';
import type { Loadable } from './useAsyncData';

/** For how long a block may keep back those below it: nobody waits longer for tiles that need no answer. */
const PATIENCE = 1000;

export interface Block {
  load?: Loadable;
  /** Keeps its place however long it takes: for what people open the page for. */
  stays?: boolean;
}

const propsOf = (block: ReactNode): Block => (isValidElement<Block>(block) ? block.props : {});

function isAwaited(block: ReactNode) {
  const { load } = propsOf(block);
  return !!load && load.loading && !load.loaded && !load.error;
}

/**
 * The blocks of a page with several loads; those that one fills have it as their `load`. Each waits for those above it,
 * so that no answer pushes away what somebody is about to press. Those that take too long go to the end, or
 * keep back nothing any more if they are to stay.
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
        setAside(); // and while nobody looks, what has come meanwhile goes to its place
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
