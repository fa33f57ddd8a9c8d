/**
 * Turns the raw text of two kinds of reference work, a dictionary in JSON and a topical Bible in
 * CSV, into objects keyed by title, with their credits. Both parsers reduce their input to pairs
 * of title and body, and bodiesByTitle merges the pairs that share a title. The lists of
 * references are left empty here.
 */
interface Credits {
  readonly versionName: string;
  readonly source: string;
  readonly license: string;
  readonly copyright: string;
}

export interface Dictionary extends Credits {
  readonly entries: Record<string, { term: string; body: string; scriptureRefs: string[]; strongRefs: string[] }>;
}

export interface TopicalBible extends Credits {
  readonly topics: Record<string, { topic: string; body: string; scriptureRefs: string[] }>;
}

/** "See [1]ALPHA": the numbers led to footnotes of another edition. */
const withoutLinkNumbers = (text: string) => text.replace(/\[\d+\](?=\S)/g, '');

export function dictionary(json: string, title: string): Dictionary {
  const { data }: { data: { term: string; definition_blocks: string[] }[] } = JSON.parse(json);
  // The blocks are joined first, so that link numbers are removed from the whole article in one
  // pass.
  const bodies = bodiesByTitle(
    data.map(({ term, definition_blocks }) => [term, withoutLinkNumbers(definition_blocks.join('\n'))]),
  );
  return {
    versionName: title,
    source: 'Open Christian Data',
    license: 'Public Domain',
    copyright: `${title} · Public Domain`,
    entries: Object.fromEntries(
      Array.from(bodies, ([term, body]) => [term, { term, body, scriptureRefs: [], strongRefs: [] }]),
    ),
  };
}

export function navesTopicalBible(csv: string): TopicalBible {
  // The first row holds the column names, and the first column of the others isn't used.
  const [, ...rows] = csvRows(csv);
  const bodies = bodiesByTitle(rows.map(([, topic = '', body = '']) => [topic, body]));
  return {
    versionName: "Nave's Topical Bible",
    source: 'BibleData',
    license: 'CC BY 4.0',
    copyright: "Nave's Topical Bible (1896, public domain) · BibleData © Brady Stephenson, CC BY 4.0",
    topics: Object.fromEntries(Array.from(bodies, ([topic, body]) => [topic, { topic, body, scriptureRefs: [] }])),
  };
}

/** Some works list a title more than once. */
function bodiesByTitle(articles: readonly (readonly [title: string, body: string])[]): Map<string, string> {
  const bodies = new Map<string, string>();
  for (const [title, body] of articles) {
    const before = bodies.get(title);
    // Later articles are added below the earlier ones instead of replacing them. The test is for
    // undefined, so an empty first body still counts as one.
    bodies.set(title, before === undefined ? body : `${before}\n${body}`);
  }
  return bodies;
}

function csvRows(csv: string): string[][] {
  const rows: string[][] = [];
  let row: string[] = [];
  // A cell is either quoted, where commas, line breaks and doubled quotes may stand, or plain. The
  // third group tells what ended it: a comma, a line break or the end of the text.
  const cells = csv.replace(/^\uFEFF/, '').matchAll(/(?:"((?:[^"]|"")*)"|([^",\r\n]*))(,|\r?\n|$)/g);
  for (const [, quoted, plain = '', end] of cells) {
    // In a quoted cell "" stands for one quote, and carriage returns go so that line breaks are
    // uniform.
    row.push(quoted === undefined ? plain : quoted.replace(/""/g, '"').replace(/\r/g, ''));
    if (end === ',') continue;
    // A blank line, or the empty match at the end of the text, gives a row of one empty cell,
    // which is left out. A file with a single column would therefore give no rows.
    if (row.length > 1) rows.push(row);
    row = [];
  }
  return rows;
}
