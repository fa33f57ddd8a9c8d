import { execFileSync } from 'node:child_process';
import { existsSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { openOfficePage } from '../officePage';

const SAMPLES = '../shared/samples/office';

let office: Awaited<ReturnType<typeof openOfficePage>>;
beforeAll(async () => {
  office = await openOfficePage();
});
afterAll(() => office?.close());

const read = (name: string, bytes: Buffer) =>
  office.page.evaluate((file) => window.office.read(file.name, file.base64), {
    name,
    base64: bytes.toString('base64'),
  });
const sample = (name: string) => readFileSync(`${SAMPLES}/${name}`);
const wordsOf = (text: string) => text.normalize().match(/[\p{L}\p{M}\p{N}]+/gu) ?? [];

describe.skipIf(!existsSync(SAMPLES))(`real files (skipped without ${SAMPLES})`, () => {
  const VARIOUS = ['Row 1 Col 1\tRow 1 Col 2', 'Bullet 1', 'ゾルゲと尾崎、淡々と最期', '𐌲𐌿𐍄𐌹𐍃𐌺'];
  test.each([
    ['prose.hwp', ['Apache Tika - 컨텐츠 분석 툴킷'], []],
    ['text-box.hwp', ['ABC', '123', '그림'], ['ABC123']],
    ['paragraph-heads.hwp', ['15. 16\n6'], []],
    ['overlaid-letters.hwp', ['③40'], []],
    ['table.hwp', ['표', '\nLMN\tOPQ\tSTR\n'], ['표\t']],
    ['notes.hwp', ['각주\nsssd'], []],
    ['table.hwpx', ['개똥이\t89\t65\t78'], []],
    ['tracked.hwpx', ['인간은'], [' 추적']],
    ['various.doc', [...VARIOUS, 'Here is a text box', '각주\nThis is a footnote.'], ['HYPERLINK', 'header text']],
    ['various.doc', ['Footnote appears here\n\nHere is a text box\n\nBold'], []],
    ['various.docx', [...VARIOUS, 'Here is a text box', '각주\nThis is a footnote.'], ['header text']],
    ['various.rtf', [...VARIOUS, 'Here is a text box', '각주\nThis is a footnote.'], ['HYPERLINK', 'header text']],
    ['tracked.docx', ['insert this', 'ad litora'], ['bibendum']],
    ['cyrillic.rtf', ['Уважаемый клиент!'], []],
    ['book.epub', ['This is the text for chapter One', 'This is the text for chapter Two'], ['{']],
  ])('%s gives its text', async (name, has, lacking) => {
    const text = await read(name, sample(name));
    for (const words of has) expect(text).toContain(words);
    for (const words of lacking) expect(text).not.toContain(words);
    if (name === 'tracked.docx') expect(text.match(/ad litora/g)).toHaveLength(1);
  });

  test('lists have the numbers that their word processors print', async () => {
    const unspaced = (text: string) => text.replace(/[\s\u200B\uFEFF]/g, '').replaceAll('●', '•');
    const printed = unspaced(await read('lists.html', sample('lists.html')));
    expect(printed).toContain('나.3-2');
    expect(unspaced(await read('lists.hwpx', sample('lists.hwpx')))).toBe(printed);
    expect(unspaced(await read('lists.hwp', sample('lists.hwp')))).toBe(printed);
    const text = await read('numbered-list.docx', sample('numbered-list.docx'));
    expect(text).toMatch(/1\) This\s+a\) Is\s+i\) A multi\s+ii\) Level/);
    expect(text).toContain('2.1. 2.1');
  });

  test.each([
    ['distribution.hwp', 'hwp-distribution: 배포용', 'Text extraction is restricted'],
    ['header-footer.hwpx', 'no-text: 문서에서', 'No readable text'],
    ['word-6.doc', 'legacy-word6: Word 6.0/95 형식', 'are not supported'],
    ['password.doc', 'encrypted: 암호가', 'password-protected'],
    ['password.docx', 'encrypted: 암호가', 'password-protected'],
  ])('%s says why it has none', async (name, korean, english) => {
    const speak = (locale: string) =>
      office.page.evaluate((it) => localStorage.setItem('halvenmoor_app_locale', it), locale);
    await speak('en');
    const inEnglish = await read(name, sample(name));
    await speak('ko');
    expect(inEnglish).toContain(english);
    expect(await read(name, sample(name))).toContain(korean);
  });

  test.each([
    ['various.docx', 'a.doc'],
    ['prose.hwp', 'a.docx'],
    ['table.hwpx', 'a.HWP'],
  ])('%s is read by what it holds when it is called %s', async (name, other) => {
    expect(await read(other, sample(name))).toBe(await read(name, sample(name)));
  });

  test.skipIf(lacks('antiword'))('a Word 97 file has the words that antiword finds in its body', async () => {
    const theirs = execFileSync('antiword', ['-m', 'UTF-8.txt', '-w', '0', `${SAMPLES}/various.doc`], {
      encoding: 'utf8',
    });
    const ours = new Set(wordsOf(await read('various.doc', sample('various.doc'))));
    // Its marks for notes and pictures aside; the notes follow a rule.
    const body = (theirs.split(/^-{10,}/m)[0] ?? '').replace(/\[\w+\]/g, '');
    expect(wordsOf(body).filter((word) => !ours.has(word) && /\p{L}{2}/u.test(word))).toEqual([]);
  });

  test('cut or changed anywhere, each gives a text or one of our messages', async () => {
    for (const name of readdirSync(SAMPLES).filter((file) => !/\.(?:md|txt)$/.test(file))) {
      const answers = await office.page.evaluate(
        async (file) => {
          const whole = window.office.bytesFromBase64(file.base64);
          let seed = 7;
          const random = (below: number) => {
            seed = (seed * 48271) % 0x7fffffff;
            return seed % below;
          };
          const texts: string[] = [];
          for (let round = 0; round < 20; round++) {
            const changed = whole.slice();
            for (let count = 0; count <= round * 4; count++) changed[random(changed.length)] = random(256);
            for (const bytes of [changed, whole.subarray(0, (whole.length * round) / 20)])
              texts.push(await window.office.read(file.name, bytes));
          }
          return texts;
        },
        { name, base64: sample(name).toString('base64') },
      );
      expect(answers, name).not.toContain('');
    }
  });
});

const MANUSCRIPT = `# 은혜 위에 은혜

하나님이 세상을 이처럼 사랑하사[^1] 독생자를 주셨으니 ἠγάπησεν 그리고 חֶסֶד 입니다.

| 낱말 | 뜻풀이 |
|---|---|
| 아가페 | 내어주는 마음 |

[^1]: 각주에만 있는 설명입니다.
`;

test.skipIf(lacks('pandoc')).each(['docx', 'rtf', 'epub', 'html'])(
  'a manuscript that pandoc wrote as %s comes back with every word',
  async (format) => {
    const options = ['-s', '-M', 'pagetitle=설교', '-t', format, '-o', '-'];
    const text = await read(`설교.${format}`, execFileSync('pandoc', options, { input: MANUSCRIPT, stdio: 'pipe' }));
    for (const word of wordsOf(MANUSCRIPT.replaceAll('[^1]', ''))) expect(text).toContain(word);
    expect(text.indexOf('각주에만')).toBeGreaterThan(text.indexOf('내어주는'));
  },
);

/** What we read of a document that was saved as a Word 97 file. */
async function readAsWord97(name: string, document: string, ...options: string[]): Promise<string> {
  const folder = mkdtempSync(join(tmpdir(), 'word-97-'));
  writeFileSync(join(folder, name), document);
  const profile = `-env:UserInstallation=${pathToFileURL(join(folder, 'profile'))}`;
  const conversion = [profile, '--headless', ...options, '--convert-to', 'doc', '--outdir', folder];
  execFileSync('soffice', [...conversion, join(folder, name)], { stdio: 'pipe' });
  const text = await read('a.doc', readFileSync(join(folder, 'a.doc')));
  rmSync(folder, { recursive: true });
  return text;
}

test.skipIf(lacks('soffice'))('the rows of a Word 97 file keep their empty cells', async () => {
  const rows = ['시간\t장소\t담당', '9시\t\t김 집사', '11시\t본당\t', '\t교육관\t이 권사'];
  const cells = rows.map((row) => `<tr><td>${row.replaceAll('\t', '</td><td>')}</td></tr>`);
  const html = `<meta charset="utf-8"><table>${cells.join('')}</table><p>알림</p>`;
  const text = await readAsWord97('a.html', html, '--infilter=HTML (StarWriter)');
  expect(text.split('\n')).toEqual([...rows.map((row) => row.trimEnd()), '알림']);
});

test.skipIf(lacks('soffice'))('what a tracked change deleted is gone from a Word 97 file', async () => {
  const rtf = String.raw`{\rtf1\ansi{\*\revtbl{Unknown;}{Kim;}}God is {\deleted\revauthdel1 hate}{\revised\revauth1 love}.\par
{\deleted\revauthdel1 A line that went.\par}Amen.\par}`;
  expect(await readAsWord97('a.rtf', rtf)).toBe('God is love.\n\nAmen.');
});

test.skipIf(lacks('pdftotext'))(
  'a Korean PDF has the words that pdftotext finds; one without text says so',
  async () => {
    const page = await office.page.context().newPage();
    await page.setContent(
      '<h1>은혜 위에 은혜</h1><p>하나님이 세상을 이처럼 사랑하사 독생자를 주셨으니</p><p style="break-before:page">둘째 쪽의 글입니다.</p>',
    );
    const pdf = await page.pdf();
    await page.setContent('<hr>');
    const scan = await page.pdf();
    await page.close();
    const theirs = execFileSync('pdftotext', ['-', '-'], { input: pdf, encoding: 'utf8' });
    expect(wordsOf(await read('a.pdf', pdf))).toEqual(wordsOf(theirs));
    expect(await read('a.pdf', scan)).toMatch(/^pdf-scanned/);
    expect(await read('a.pdf', Buffer.from('%PDF-1.7 and no more'))).toMatch(/^damaged/);
  },
);

test('a printed manuscript keeps the lines that stand apart, and joins those that were only wrapped', async () => {
  const prose = (ending: string) =>
    `We are saved by grace, and not with works, says the apostle; ${'and his whole letter says it once more, '.repeat(4)}${ending}`;
  const korean = (ending: string) =>
    `우리는 은혜로 구원을 받았으며, ${'그의 편지는 온통 이 말씀을 거듭하여 들려주고 있습니다. '.repeat(5)}${ending}`;
  const lines = [
    '은혜 위에 은혜',
    korean('아멘.'),
    korean('할렐루야.'),
    prose('amen.'),
    ...['기도 한 마디', '물 한 그릇', 'A cup of water'],
    ...['내 주를 가까이 하려 함은', '십자가 짐 같은 고생이나', '내 일생 소원은 늘 찬송하면서'],
    '마지막 말씀입니다.',
  ];
  const [title, first, second, english, ...rest] = lines.map((line) =>
    line
      .replace('grace', '<i>grace</i>')
      .replace('works', '<b>works</b>')
      .replace('은혜로 구원을', '<i>은혜로</i> <b>구원을</b>'),
  );
  const html = `<h1>${title}</h1><p>${first}</p><p style="margin-top:-1em">${second}</p><p>${english}</p>
    <ul>${rest
      .slice(0, 3)
      .map((item) => `<li>${item}</li>`)
      .join('')}</ul><p>${rest.slice(3, 6).join('<br>')}</p><p>${rest[6]}</p>`;
  const page = await office.page.context().newPage();
  for (const look of ['', 'text-align: justify', 'word-break: keep-all', 'font-family: serif; columns: 2']) {
    await page.setContent(`<div style="font-size: 11pt; ${look}">${html}</div>`);
    const text = await read('a.pdf', await page.pdf({ format: 'A4', margin: { left: '2cm', right: '2cm' } }));
    expect([look, text.split(/\n+/)]).toEqual([look, lines]);
  }
  await page.close();
});

test('a plain text in EUC-KR is read', async () => {
  expect(await read('a.txt', Buffer.from('c7cfb3aab4d4c0cc20bcbcbbf3c0bb20bbe7b6fbc7cfbbe7', 'hex'))).toBe(
    '하나님이 세상을 사랑하사',
  );
});

test("an English text in Windows-1252 isn't taken for Korean, whose rare letters its quotes make with the next one", async () => {
  const english = 'We\x92re God\x92s children. He doesn\x92t say \x93whoever gives a fountain\x94.';
  expect(await read('a.txt', Buffer.from(english, 'latin1'))).toBe(
    'We’re God’s children. He doesn’t say “whoever gives a fountain”.',
  );
});
