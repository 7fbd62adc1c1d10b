/** The first year of this century that a file's name holds: "ESTADO DE RESULTADO 2026.xlsx". */
export function yearFromFileName(name?: string | null): number | null {
  const year = /20\d\d/.exec(name ?? '');
  return year && Number(year[0]);
}
