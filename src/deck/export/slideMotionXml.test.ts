import { strFromU8, unzipSync } from 'fflate';
import PptxGenJS from 'pptxgenjs';
import { expect, test } from 'vitest';
import type { EffectChoice } from '../model/motionRecord';
import { getMotionLibrary } from '../motion/library/motionLibrary';
import { transformMotionPath } from './effectNode';
import { patchPptxFontFaces } from './exportDeck';
import { addSlideMotion } from './slideMotionXml';
import { buildTransitionXml } from './transitionXml';

const library = getMotionLibrary();
const shape = (id: number, name: string) =>
  `<p:sp><p:cNvPr id="${id}" name="hv:${name}"/><a:p><a:t>하나</a:t></a:p><a:p><a:t>둘</a:t></a:p></p:sp>`;
const SLIDE = `${shape(2, 'a')}${shape(3, 'b')}${shape(4, 'b#1')}</p:clrMapOvr>`;
const written = (...steps: [string, Partial<EffectChoice>][]) =>
  addSlideMotion(
    SLIDE,
    {
      transition: null,
      steps: steps.map(([nodeKey, choice]) => ({
        nodeKey,
        source: 'user',
        choice: { effect: 'entr.fade', ...choice },
      })),
    },
    library,
  );

test('a slide of triggered effects has no main sequence, and a step without an effect no build', () => {
  const { xml, dropped } = written(['b', { trigger: 'a' }], ['a', { build: 'para', ranges: [[5, 6]] }], ['gone', {}]);
  expect(xml).not.toContain('mainSeq');
  expect(xml.match(/(?<=<p:bldP spid=")\d|\w+Effect(?=")/g)).toEqual(['clickEffect', 'withEffect', '3', '4']);
  expect(dropped).toEqual(['a', 'gone']);
});

test('paragraphs are built backwards on request, and the same text cannot also come whole', () => {
  const { xml, dropped } = written(
    ['a', { build: 'para', reverse: true, repeat: 2.5, smoothStart: 0.8, smoothEnd: 0.6 }],
    ['a', {}],
  );
  expect([...new Set(xml.match(/(?<=pRg st=")\d/g))]).toEqual(['1', '0']);
  expect(xml).toContain('repeatCount="2500" accel="57143" decel="42857"');
  expect(dropped).toEqual(['a']);
});

test('only what needs an extension is written twice', () => {
  expect(buildTransitionXml({ id: 'fade', advanceAfter: 0 }, library.transitions)).toBe(
    '<p:transition spd="med" advTm="0"><p:fade/></p:transition>',
  );
  expect(buildTransitionXml({ id: 'p15.wind', dur: 0.4 }, library.transitions)).toMatch(
    /Requires="p15".*xmlns:p14=.*p14:dur="400".*<mc:Fallback><p:transition spd="fast"><p:fade\/>/,
  );
  expect(written(['a', { bounceEnd: 0.5 }]).xml.match(/<p:timing>|presetBounceEnd/g)).toEqual([
    '<p:timing>',
    'presetBounceEnd',
    '<p:timing>',
  ]);
  expect(transformMotionPath('M 0 0 L 0.5 0 L 0.5 0.25 E', 2, true)).toBe('M 0 0 L 0 -0.5 L -1 -0.5 E');
});

test('a file that the writer made elsewhere is repaired, and its faces are described', async () => {
  const pptx = Object.assign(new PptxGenJS(), { company: 'Grace & Truth' });
  pptx.addSlide().addText([{ text: '은\v혜' }, { text: '진리', options: { bold: true } }], {
    fontFace: 'Gowun (B)',
    align: 'center',
  });
  const parts = unzipSync(
    await patchPptxFontFaces((await pptx.write({ outputType: 'uint8array' })) as Uint8Array, { 'Gowun (B)': 'serif' }),
  );
  const slide = strFromU8(parts['ppt/slides/slide1.xml']!);
  expect(strFromU8(parts['docProps/app.xml']!)).toContain('Grace &amp; Truth');
  expect(slide.match(/<a:pPr|은 혜/g)).toEqual(['<a:pPr', '은 혜']);
  expect(slide).toContain('<a:ea typeface="Gowun (B)" panose="02030600000101010101" pitchFamily="18" charset="-127"/>');
});
