/*
 * Picks the head component that belongs to an announcement's style and passes all props on to it
 * unchanged.
 */
import type { ComponentType } from 'react';
import type { BroadcastStyle } from '@/api/broadcasts';
import { AlertBand } from './AlertBand';
import { ClassicHead } from './ClassicHead';
import type { HeroProps } from './heroInfo';
import { Letter } from './Letter';
import { Poster } from './Poster';
import { WorkOrder } from './WorkOrder';

/**
 * Being a full `Record`, this fails to compile when a style is added to `BroadcastStyle` without a
 * head.
 */
const HEROES: Record<BroadcastStyle, ComponentType<HeroProps>> = {
  classic: ClassicHead,
  official: Letter,
  alert: AlertBand,
  maintenance: WorkOrder,
  celebration: Poster,
};

/** The top of an announcement, in the look of its style. */
export function BroadcastHero(props: HeroProps) {
  const Hero = HEROES[props.style];
  return <Hero {...props} />;
}
