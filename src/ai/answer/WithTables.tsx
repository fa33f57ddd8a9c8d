import './table.css';
import { Fragment, type ReactNode } from 'react';

const ROW = /^[ \t]*\|.*\|[ \t]*$/;
/** The line below a table's head, also as older answers keep it. */
const RULE = /^[\s|:—-]+$/;

const cellsOf = (row: string): string[] =>
  row
    .trim()
    .slice(1, -1)
    .split('|')
    .map((cell) => cell.trim());

function Table({ rows, draw }: { rows: readonly string[]; draw(cell: string): ReactNode }) {
  const [head = [], ...body] = rows.filter((row) => !RULE.test(row)).map(cellsOf);
  return (
    <table className="hv-answer-table">
      <thead>
        <tr>
          {head.map((cell, at) => (
            <th key={at} scope="col">
              {draw(cell)}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {body.map((cells, row) => (
          <tr key={row}>
            {cells.map((cell, at) => (
              <td key={at}>{draw(cell)}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

interface Part {
  isTable: boolean;
  lines: string[];
}

function partsOf(text: string): Part[] {
  const parts: Part[] = [];
  for (const line of text.split('\n')) {
    const isTable = ROW.test(line);
    const last = parts.at(-1);
    if (last?.isTable === isTable) last.lines.push(line);
    else parts.push({ isTable, lines: [line] });
  }
  // One line with bars is no table.
  return parts.map(({ isTable, lines }) => ({ isTable: isTable && lines.length > 1, lines }));
}

/** The answer as it is copied: its tables as from a page, with tabs in place of bars. */
export const textWithTabs = (text: string): string =>
  partsOf(text)
    .flatMap(({ isTable, lines }) =>
      isTable ? lines.filter((row) => !RULE.test(row)).map((row) => cellsOf(row).join('\t')) : lines,
    )
    .join('\n');

interface WithTablesProps {
  text: string;
  prose(text: string): ReactNode;
  cell?(text: string): ReactNode;
}

/** An answer whose tables, which models write with bars, are tables. `prose` draws what stands between them. */
export function WithTables({ text, prose, cell = (words) => words }: WithTablesProps): ReactNode {
  return partsOf(text).map(({ isTable, lines }, at) => {
    if (isTable) return <Table key={at} rows={lines} draw={cell} />;
    const words = lines.join('\n').trim();
    return words && <Fragment key={at}>{prose(words)}</Fragment>;
  });
}
