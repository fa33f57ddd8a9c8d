const cell = (value: unknown): string => {
  const text = String(value ?? '');
  return /["\r\n,]/.test(text) ? `"${text.replaceAll('"', '""')}"` : text;
};

/** Rows as a file for spreadsheets, written as RFC 4180 has it. */
export const csvFile = (rows: readonly (readonly unknown[])[]): string =>
  // The mark at the start tells spreadsheets that the letters are UTF-8.
  `\uFEFF${rows.map((row) => `${row.map(cell).join(',')}\r\n`).join('')}`;
