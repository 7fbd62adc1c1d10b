import { FONTS, TYPOGRAPHY } from '@/config/theme';

/** The small capitals over what a case needs next. */
export const caption = { ...TYPOGRAPHY.caption, fontFamily: FONTS.semiBold, textTransform: 'uppercase' } as const;
