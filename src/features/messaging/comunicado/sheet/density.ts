const SMALLEST = 0.55;

/** The next size to try for a sheet's texts (1 is full size), by the height that they take and the height available. */
export function nextDensity(density: number, natural: number, available: number): number {
  if (natural <= available + 1 || density <= SMALLEST) return density;
  const factor = Math.min(0.97, Math.max(0.85, Math.sqrt(available / natural)));
  return Math.max(SMALLEST, density * factor);
}

/** The text sizes and distances that shrink with the density. */
export function densityStyles(density: number) {
  const scaled = (size: number) => Math.round(size * density);
  const lines = (fontSize: number, lineHeight: number) => ({
    fontSize: scaled(fontSize),
    lineHeight: scaled(lineHeight),
  });
  return {
    head: { marginTop: scaled(52) },
    heading: { ...lines(104, 108), marginTop: scaled(24) },
    subject: { fontSize: scaled(30), marginTop: scaled(18) },
    rule: { marginTop: scaled(26) },
    body: { ...lines(30, 46), marginTop: scaled(44) },
    cards: { marginTop: scaled(44) },
    cell: { paddingVertical: scaled(38) },
    row: { paddingVertical: scaled(24) },
    iconBox: { marginBottom: scaled(16) },
    cellValue: lines(30, 36),
    rowValue: lines(38, 46),
    note: { marginTop: scaled(38), paddingVertical: scaled(28) },
    noteText: lines(25, 37),
  };
}
export type DensityStyles = ReturnType<typeof densityStyles>;
