import { expect, test } from 'vitest';
import { findHelpTarget, helpEntryForElement } from './controlHelp';

function show(html: string): Element {
  document.body.innerHTML = html;
  return document.querySelector('[data-pressed]') ?? document.body.firstElementChild ?? document.body;
}

test.each([
  ['its own key', '<button data-help="sermon.ai">초안</button>', 'ko', { title: 'AI 작성' }],
  [
    'its own key',
    '<button data-help="sermon.ai">Draft</button>',
    'en',
    { title: 'Write with AI', how: 'Tap, then choose a passage and a sermon type.' },
  ],
  ['a label with a counter', '<button>핵심 구절 [3/7]</button>', 'ko', { title: '핵심 구절' }],
  ['the title of an entry', '<button>새 설교</button>', 'en', { title: 'New sermon' }],
  ['its English name', '<button>Save</button>', 'en', { desc: 'Saves what you have written on this device.' }],
  ['the verb in its label', '<button>Share</button>', 'en', { title: 'Share', how: 'Tap, then choose how to share.' }],
  ['the verb in its label', '<button>메모 추가</button>', 'ko', { desc: '「메모 추가」는 이름에 적힌 것을 더합니다.' }],
  ['the verb in its label', '<button>Add a book</button>', 'en', { desc: '“Add a book” adds what it names.' }],
  [
    'its name without its decoration',
    '<div role="tab"><p aria-hidden="true">P</p><p>Pastor</p></div>',
    'en',
    { title: 'Pastor' },
  ],
  ['nothing but its name', '<button role="tab">연구</button>', 'ko', { how: '쓰려면 짧게 누르세요.' }],
  ['nothing but its name', '<button>Ch. 15</button>', 'en', { title: 'Ch. 15' }],
  ['nothing but its name', '<button>Address</button>', 'en', { how: 'Tap it briefly to use it.' }],
  [
    'its tooltip',
    '<button data-tooltip="Plays the passage again from here">Once more</button>',
    'en',
    { title: 'Once more', desc: 'Plays the passage again from here' },
  ],
  [
    'its accessible name',
    '<button aria-label="constructor"></button>',
    'en',
    { title: 'constructor', how: 'Tap it briefly to use it.' },
  ],
  ['the name of a choice, not its value', '<button aria-label="연도: 전체">전체</button>', 'ko', { title: '연도' }],
  [
    'what it waits for',
    '<button disabled data-help="sermon.save">Save</button>',
    'en',
    { how: expect.stringContaining('can’t be used') },
  ],
  [
    'what it waits for',
    '<button aria-disabled="true">원고 추가</button>',
    'ko',
    { how: expect.stringContaining('지금은 누를 수 없습니다') },
  ],
] as const)('a control is explained by %s: %s', (_, html, locale, entry) => {
  expect(helpEntryForElement(show(html), locale)).toMatchObject(entry);
});

test('a control that says nothing has no help', () => {
  expect(helpEntryForElement(show('<button><svg></svg></button>'), 'ko')).toBeNull();
});

test.each([
  ['the control around a symbol', '<button id="found"><svg><path data-pressed /></svg></button>', 'found'],
  [
    'a drawing that names itself',
    '<p aria-label="지도"><svg id="found" aria-label="예루살렘"><path data-pressed /></svg></p>',
    'found',
  ],
  ['nothing for a mere drawing', '<p aria-label="지도"><svg><path data-pressed /></svg></p>', undefined],
  ['nothing while typing', '<div role="button"><input data-pressed></div>', undefined],
  ['nothing where help is turned off', '<div data-no-button-help><button data-pressed>확인</button></div>', undefined],
])('a press finds %s', (_, html, id) => {
  expect(findHelpTarget(show(html))?.id).toBe(id);
});
