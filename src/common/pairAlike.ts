/** For each row the earlier one of the same name, if any. Rows that are alike are paired in their order, each once. */
export function pairAlike<Row, Earlier>(rows: Row[], earlier: Earlier[], nameOf: (row: Row | Earlier) => string): [Row, Earlier | undefined][] {
  const left = new Map<string, Earlier[]>()
  for (const row of earlier) left.set(nameOf(row), [...(left.get(nameOf(row)) ?? []), row])
  return rows.map((row) => [row, left.get(nameOf(row))?.shift()])
}
