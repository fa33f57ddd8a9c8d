import { BookOpenText, Calendar, Check, Coffee, Copy, Heart, Lightbulb, TriangleAlert } from 'lucide-react';
import { useEffect, useState } from 'react';
import { illustrationFinderTexts } from '../../i18n';
import { copyTextToClipboard, useTexts } from '../../platform';
import { Button } from '../../platform/ui';
import {
  type FoundIllustration,
  formatIllustrationItemText,
  type IllustrationKind,
  illustrationKindName,
  illustrationNarrative,
  illustrationSections,
  isIllustrationKind,
} from './itemText';

const KIND_LOOKS = {
  sermon_illustration: [BookOpenText, 'teal'],
  metaphor: [Lightbulb, 'amber'],
  event: [Calendar, 'bad'],
  daily_life: [Coffee, 'info'],
  experience: [Heart, 'violet'],
} as const;

export function KindName({ kind }: { kind: IllustrationKind }) {
  const [Icon, tone] = KIND_LOOKS[kind];
  return (
    <>
      <Icon size={15} style={{ color: `var(--hv-${tone})` }} aria-hidden />
      {illustrationKindName(kind)}
    </>
  );
}

const TOLD_MS = 2000;

function CopyButton({
  name,
  text,
}: {
  name: 'copyNarrative' | 'copyQuote' | 'copyCitation' | 'copyAll';
  text: string;
}) {
  const t = useTexts(illustrationFinderTexts).results;
  const [told, setTold] = useState<'copied' | 'copyFailed' | null>(null);
  useEffect(() => {
    const timer = told ? setTimeout(() => setTold(null), TOLD_MS) : undefined;
    return () => clearTimeout(timer);
  }, [told]);
  const Icon = told === 'copied' ? Check : told ? TriangleAlert : Copy;
  return (
    <Button
      variant="ghost"
      size="sm"
      title={t.tooltips[name]}
      aria-live="polite"
      disabled={!text.trim()}
      onClick={() =>
        copyTextToClipboard(text).then(
          () => setTold('copied'),
          () => setTold('copyFailed'),
        )
      }
    >
      <Icon size={14} aria-hidden />
      {t[told ?? name]}
    </Button>
  );
}

export function IllustrationMaterialCard({
  item,
  isPicked,
  onToggle,
}: {
  item: FoundIllustration;
  isPicked: boolean;
  onToggle(): void;
}) {
  const t = useTexts(illustrationFinderTexts).selection;
  return (
    <article className="hv-card illustration-card" aria-label={item.title}>
      <header>
        <div className="hv-line hv-cap">
          {isIllustrationKind(item.category) && <KindName kind={item.category} />}
          <label className="hv-line hv-end illustration-card__pick" title={t.tooltips.select}>
            <input type="checkbox" checked={isPicked} onChange={onToggle} />
            {isPicked ? t.selected : t.select}
          </label>
        </div>
        <h2>{item.title}</h2>
      </header>
      <dl>
        {illustrationSections(item).map(({ name, label, text }) => (
          <div key={name} data-section={name}>
            <dt className={name === 'overview' ? 'hvi-sr' : undefined}>{label}</dt>
            <dd>{text || '–'}</dd>
          </div>
        ))}
      </dl>
      {item.tags.length > 0 && <p className="hvi-hint">{item.tags.map((tag) => `#${tag}`).join(' ')}</p>}
      <footer className="hv-line flex-wrap">
        <CopyButton name="copyNarrative" text={illustrationNarrative(item)} />
        <CopyButton name="copyQuote" text={item.quote_ready} />
        <CopyButton name="copyCitation" text={item.citation || item.source} />
        <CopyButton name="copyAll" text={formatIllustrationItemText(item)} />
      </footer>
    </article>
  );
}
