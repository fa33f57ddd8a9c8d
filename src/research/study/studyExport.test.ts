import { expect, test, vi } from 'vitest';
import { normalizeBibleStudyResult } from '../../reader';
import { analysisExport, comparisonExport, exportStudyResult, type StudyExport } from './studyExport';

const copied = async (study: StudyExport) => {
  const writeText = vi.fn();
  vi.stubGlobal('navigator', { clipboard: { writeText } });
  await exportStudyResult('copy', study);
  vi.unstubAllGlobals();
  return writeText.mock.calls[0]?.[0];
};

test('a comparison goes out with what its study tells about the words', async () => {
  const word = {
    word: '사랑',
    original: 'ἀγάπη',
    pronunciation: '아가페 아가페',
    root: 'ἀγαπάω',
    source: '',
    meaning: '뜻',
  };
  const verses = [{ num: '16', text: '하나님이 <세상을>' }];
  const study = comparisonExport('요한복음 3:16', [{ version: '개역한글', verses }], [word]);
  expect(await copied(study)).toBe(
    '요한복음 3:16\n\n개역한글\n\n16 하나님이 <세상을>\n\n주요 원어 분석\n\n사랑 (ἀγάπη - 아가페)\n어근: ἀγαπάω\n뜻',
  );
  expect(study.sections[0]?.html).toContain('하나님이 &lt;세상을&gt;');
});

test('an analysis goes out without the tags of its writer, and without empty parts', async () => {
  const analysis = normalizeBibleStudyResult({
    summary: '요약한 <b>말</b>',
    intentions: { author: '', god: '하나<br/>둘<script>', application: '' },
    illustrations: [{ title: '등대', content: '<p>빛</p>' }],
  });
  const study = analysisExport({ ...analysis, range: '요 3:16' });
  expect(await copied(study)).toBe(
    '요 3:16\n\n요약\n\n요약한 말\n\n하나님의 의도\n\n하나\n둘\n\n관련 예화\n\n등대\n빛',
  );
});
