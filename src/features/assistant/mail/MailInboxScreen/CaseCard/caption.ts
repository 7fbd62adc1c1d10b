import { FONTS, TYPOGRAPHY } from '@/config/theme';

/** A case card's captions: "Próxima acción", "Esperando a". */
export const caption = { ...TYPOGRAPHY.caption, fontFamily: FONTS.semiBold, textTransform: 'uppercase' } as const;
