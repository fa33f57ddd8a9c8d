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

function Table({ rows }: { rows: readonly string[] }) {
  const [head = [], ...body] = rows.filter((row) => !RULE.test(row)).map(cellsOf);
  return (
    <table className="hv-answer-table">
      <thead>
        <tr>
          {head.map((cell, at) => (
            <th key={at} scope="col">
              {cell}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {body.map((cells, row) => (
          <tr key={row}>
            {cells.map((cell, at) => (
              <td key={at}>{cell}</td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/** An answer whose tables, which models write with bars, are tables. `prose` draws what stands between them. */
export function WithTables({ text, prose }: { text: string; prose(text: string): ReactNode }): ReactNode {
  const parts: { isTable: boolean; lines: string[] }[] = [];
  for (const line of text.split('\n')) {
    const isTable = ROW.test(line);
    const last = parts.at(-1);
    if (last?.isTable === isTable) last.lines.push(line);
    else parts.push({ isTable, lines: [line] });
  }
  return parts.map(({ isTable, lines }, at) => {
    // One line with bars is no table.
    if (isTable && lines.length > 1) return <Table key={at} rows={lines} />;
    const words = lines.join('\n').trim();
    return words && <Fragment key={at}>{prose(words)}</Fragment>;
  });
}
