import type { ExpedienteDraft } from '@/api/expediente';

const LONGEST = 60;

/** A text's first sentence, shortened between words. The dots of "11 p.m." and "B/. 50" don't end it. */
function beginningOf(text: string): string {
  const [sentence] = text.split(/\n|\.(?=\s+[\p{Lu}¡¿]|$)/u, 1);
  if (sentence.length <= LONGEST) return sentence;
  return `${sentence.slice(0, LONGEST + 1).replace(/\s+\S*$/, '')}…`;
}

/** Writes a formal fine or warning from the given facts, without adding any. */
export function draftMeasure(
  { type, infractor, fecha, descripcion, medida }: Omit<ExpedienteDraft, 'unitId'>,
  unit: string,
  days: number,
) {
  const name = type === 'MULTA' ? 'Multa' : 'Llamado de atención';
  const whole = /[.!?]$/.test(descripcion) ? descripcion : `${descripcion}.`;
  const measure = medida || (type === 'MULTA' ? '' : 'Llamado de atención formal');
  return {
    title: `${name}: ${beginningOf(descripcion)}`,
    body: [
      `${infractor || 'Propietario'}\n${unit}`,
      `Por este medio, la administración deja constancia de la siguiente conducta${fecha && `, del ${fecha}`}:`,
      whole,
      measure && `Medida correctiva: ${measure.replace(/\.$/, '')}.`,
      `Puede presentar su descargo en la app en un plazo de ${days} ${days === 1 ? 'día' : 'días'}.`,
    ]
      .filter(Boolean)
      .join('\n\n'),
  };
}
