import './BibleTextToolsSection.css';
import { Space, SpellCheck2 } from 'lucide-react';
import { lazy, Suspense } from 'react';
import { bibleSpacingTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { Fold } from '../../platform/ui';

const BibleSpacingPanel = lazy(() => import('../edits/views/BibleSpacingPanel'));
const CorrectionDictionaryPanel = lazy(async () => ({
  default: (await import('../../scripture/corrections/ui')).CorrectionDictionaryPanel,
}));

const TITLE_ID = 'bible-text-tools-title';

/** The tools that change how Bible text is shown, and never the text that is stored. */
export function BibleTextToolsSection() {
  const texts = useTexts(bibleSpacingTexts).tools;
  const tools = [
    { title: texts.spacing, Icon: Space, Panel: BibleSpacingPanel },
    { title: texts.dictionary, Icon: SpellCheck2, Panel: CorrectionDictionaryPanel },
  ];
  return (
    <section className="hv-card" aria-labelledby={TITLE_ID}>
      <h2 className="hv-head__title" id={TITLE_ID}>
        {texts.title}
      </h2>
      <p className="hvi-hint">{texts.body}</p>
      <div className="hv-text-tools">
        {tools.map(({ title, Icon, Panel }) => (
          <Fold
            key={title}
            title={
              <>
                <Icon size={16} aria-hidden />
                {title}
              </>
            }
          >
            <Suspense>
              <Panel />
            </Suspense>
          </Fold>
        ))}
      </div>
    </section>
  );
}
