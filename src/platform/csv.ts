/** One cell, written as RFC 4180 has it. */
const csvCell = (value: unknown): string => {
  // A spreadsheet would run a text that begins like a formula.
  const text = typeof value === 'string' && /^\s*[=+\-@]/.test(value) ? `'${value}` : String(value ?? '');
  return /["\r\n,]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
};

/** Rows as a file for spreadsheets. */
export const csvFile = (rows: readonly (readonly unknown[])[]): string =>
  // The mark at the start tells spreadsheets that the letters are UTF-8.
  `\uFEFF${rows.map((row) => `${row.map(csvCell).join(',')}\r\n`).join('')}`;
