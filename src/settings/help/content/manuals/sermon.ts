import { sermonDraftingTexts, sermonListTexts, sermonStudyTexts, sermonTexts } from '../../../../i18n';
import { both, named } from '../both';
import { CONTROLS, SCREENS } from '../names';
import type { MenuManual } from '../shapes';
import { WHERE } from './where';

const start = (tile: 'manual' | 'ai' | 'import' | 'analysis') => named(sermonTexts, (t) => t.start.tiles[tile].title);

export const sermon: MenuManual = {
  title: SCREENS.sermon,
  intro: both(
    '본문을 정하고, 연구하고, 원고를 써서 내보내기까지 한 화면에서 합니다.',
    'Choose a passage, study it, write the manuscript and export it, all on one screen.',
  ),
  groups: [
    {
      group: both('첫 화면', 'Start page'),
      items: [
        {
          name: start('manual'),
          where: WHERE.middle,
          desc: both('본문과 구조를 정하고 직접 씁니다.', 'Write it yourself, with a passage and a structure.'),
        },
        {
          name: start('ai'),
          where: WHERE.middle,
          desc: both(
            '본문과 형식을 고르면 AI가 초안을 씁니다.',
            'Choose a passage and a type, and the AI writes a draft.',
          ),
          tip: both('AI 서버와 로그인이 필요합니다.', 'Needs an AI server and sign-in.'),
        },
        {
          name: start('import'),
          where: WHERE.middle,
          desc: both('한글, 워드, PDF 원고를 설교로 넣습니다.', 'Brings in manuscripts from Hangul, Word or PDF.'),
        },
        {
          name: start('analysis'),
          where: WHERE.middle,
          desc: both('써 둔 원고를 AI가 살펴봅니다.', 'Has the AI look at a manuscript you have.'),
        },
      ],
    },
    {
      group: both('본문과 형식', 'Passage and type'),
      items: [
        {
          name: named(sermonTexts, (t) => t.setup.passage),
          where: WHERE.head,
          desc: both('책, 장, 절을 고릅니다.', 'Choose book, chapter and verses.'),
        },
        {
          name: named(sermonTexts, (t) => t.setup.type),
          where: WHERE.head,
          desc: both('원포인트나 대지 설교를 고릅니다.', 'Choose one-point or multi-point.'),
          tip: both(
            '쓴 뒤에 바꾸면 새 틀로 시작합니다. 바꾸기 전에 묻습니다.',
            'Changing it later begins a new frame. You are asked first.',
          ),
        },
        {
          name: named(sermonStudyTexts, (t) => t.tabs.coreVerses.label),
          where: WHERE.left,
          desc: both(
            '핵심 구절, 배경, 원어를 원고 옆에서 봅니다.',
            'Key verses, background and words beside the manuscript.',
          ),
        },
      ],
    },
    {
      group: both('원고', 'Manuscript'),
      items: [
        {
          name: both('소제목', 'Headings'),
          where: WHERE.middle,
          desc: both(
            '줄 앞에 #을 쓰고 한 칸 띄우면 소제목이 됩니다. ##은 더 작은 소제목입니다.',
            'Begin a line with # and a space for a heading, or with ## for a smaller one.',
          ),
        },
        {
          name: both('표와 그림', 'Tables and pictures'),
          where: WHERE.middle,
          desc: both(
            '다른 프로그램에서 복사해 원고에 붙여 넣습니다.',
            'Copy them in another program and paste them here.',
          ),
        },
        {
          name: named(sermonTexts, (t) => t.sides.fields),
          where: WHERE.aboveManuscript,
          desc: both(
            '서론, 대지, 결론을 칸마다 적습니다. 원고와 서로 이어집니다.',
            'Introduction, points and conclusion in fields, linked with the manuscript.',
          ),
        },
        {
          name: named(sermonTexts, (t) => t.buttons.summary),
          where: WHERE.aboveManuscript,
          desc: both('AI가 원고를 원하는 길이로 줄입니다.', 'The AI shortens the manuscript to the length you choose.'),
        },
        {
          name: named(sermonTexts, (t) => t.buttons.assistant),
          where: WHERE.aboveManuscript,
          desc: both('본문과 설교 생각을 AI와 이야기합니다.', 'Talk the passage and your ideas over with the AI.'),
        },
        {
          name: named(sermonTexts, (t) => t.exports.name),
          where: WHERE.aboveManuscript,
          desc: both('인쇄하거나 Word, PDF, TXT로 저장합니다.', 'Print, or save as Word, PDF or TXT.'),
        },
        {
          name: named(sermonTexts, (t) => t.meta.title),
          where: WHERE.aboveManuscript,
          desc: both(
            '설교일, 예배, 시리즈, 분류, 반복, 알림을 적습니다.',
            'Date, service, series, category, repeats and a reminder.',
          ),
        },
        {
          name: named(sermonListTexts, (t) => t.categories.manage),
          where: both('설교 정보', 'Sermon details'),
          desc: both('분류를 더하고 고치고 순서를 바꿉니다.', 'Add, change and order your categories.'),
        },
        {
          name: named(sermonTexts, (t) => t.editor.textOnly),
          where: WHERE.aboveManuscript,
          desc: both('원고만 크게 봅니다.', 'Shows the manuscript alone.'),
        },
        {
          name: CONTROLS.save,
          where: WHERE.foot,
          desc: both(
            '바로 저장합니다. 누르지 않아도 쓰는 동안 저장됩니다.',
            'Saves at once. It is saved as you type, too.',
          ),
        },
      ],
    },
    {
      group: named(sermonDraftingTexts, (t) => t.form.title),
      items: [
        {
          name: named(sermonDraftingTexts, (t) => t.form.length),
          where: WHERE.head,
          desc: both('몇 분짜리 설교인지 고릅니다.', 'How long the sermon shall be.'),
        },
        {
          name: named(sermonDraftingTexts, (t) => t.form.direction),
          where: WHERE.head,
          desc: both(
            '누구에게 무엇을 전할지 적습니다. 비워도 됩니다.',
            'Whom you speak to, and of what. You may leave it empty.',
          ),
        },
        {
          name: named(sermonDraftingTexts, (t) => t.form.generate),
          where: WHERE.head,
          desc: both('초안을 씁니다. 언제든 멈출 수 있습니다.', 'Writes the draft. You can stop it at any time.'),
        },
      ],
    },
  ],
};
