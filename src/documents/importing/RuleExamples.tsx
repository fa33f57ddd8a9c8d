import { pdfPreviewTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Fold } from '../../platform/ui';
import {
  BROKEN_HANGUL_EXAMPLES,
  DEVOTIONAL_PAGE_EXAMPLES,
  HANDBOOK_MAP_EXAMPLES,
  HANDBOOK_PREFACE_EXAMPLES,
  KOREAN_OCR_CORE_EXAMPLES,
  KOREAN_SPACING_EXAMPLES,
  TESTIMONY_PAGE_EXAMPLES,
} from '../cleanup';

const LISTS = [
  ['letters', BROKEN_HANGUL_EXAMPLES],
  ['spacing', KOREAN_SPACING_EXAMPLES],
  ['words', KOREAN_OCR_CORE_EXAMPLES],
  ['maps', HANDBOOK_MAP_EXAMPLES],
  ['prefaces', HANDBOOK_PREFACE_EXAMPLES],
  ['devotions', DEVOTIONAL_PAGE_EXAMPLES],
  ['testimonies', TESTIMONY_PAGE_EXAMPLES],
] as const;

export const TextChange = ({ before, after }: { before: string; after: string }) => (
  <p className="hv-pdf-import__change">
    <del>{`- ${before}`}</del>
    <ins>{`+ ${after}`}</ins>
  </p>
);

export function RuleExamples() {
  const t = useTexts(pdfPreviewTexts).examples;
  return (
    <Fold title={t.heading}>
      {LISTS.map(([name, examples]) => (
        <Fold key={name} title={t[name]}>
          {examples.map((example) => (
            <TextChange key={example.before} {...example} />
          ))}
        </Fold>
      ))}
    </Fold>
  );
}
