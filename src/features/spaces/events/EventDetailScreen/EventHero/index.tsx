import type { EventStyle } from '../../styles';
import { ClassicHero } from './ClassicHero';
import { EditorialHero } from './EditorialHero';
import { LightHero } from './LightHero';
import { NeonHero } from './NeonHero';
import type { HeroProps } from './parts';
import { PosterHero } from './PosterHero';

export type { EventHeroInfo } from './parts';

const HEROES = { classic: ClassicHero, neon: NeonHero, editorial: EditorialHero, poster: PosterHero, light: LightHero };

/** The head of an event, as wide as the screen: picture, title and facts in its style. */
export function EventHero({ style, ...props }: HeroProps & { style: EventStyle }) {
  const Hero = HEROES[style];
  return <Hero {...props} />;
}
