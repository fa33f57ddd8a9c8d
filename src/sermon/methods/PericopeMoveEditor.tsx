import { useState } from 'react';
import type { SermonRecord } from '../../api';
import { pericopeTexts } from '../../i18n';
import { textOf, useTexts } from '../../platform';
import { changeSermon } from '../open/openSermon';
import { useWorkspace } from '../open/useOpenSermon';
import type { ProjectItem } from '../outline';
import { editOutline } from '../structure/mainPoints';
import { OutlineField } from '../structure/OutlineField';
import { toRomanNumeral } from '../text';
import { Paragraph } from '../wizards/ResearchParts';
import { changeMove, previewOf, shownMoves } from './moves';

/** The field of a move that each tab edits; the claim has three, the preview none. */
const FIELDS = {
  claim: null,
  demonstration: 'textualDemonstration',
  theology: 'theologicalMeaning',
  audience: 'audienceConnection',
  illustration: 'illustration',
  application: 'application',
  transition: 'transition',
  bodyPreview: null,
} as const;

const TABS = Object.keys(FIELDS) as (keyof typeof FIELDS)[];
const CLAIM_FIELDS = ['heading', 'textRange', 'moveFunction'] as const;

interface PericopeMoveEditorProps {
  sermon: SermonRecord;
  writesBody: boolean;
}

export function PericopeMoveEditor({ sermon, writesBody }: PericopeMoveEditorProps) {
  const { manuscript: t } = useTexts(pericopeTexts);
  const workspace = useWorkspace();
  const [index, setIndex] = useState(0);
  const [tab, setTab] = useState<keyof typeof FIELDS>('claim');
  const moves = shownMoves(sermon, writesBody);
  const move = moves[index];
  if (!move) return <p className="hvi-hint">{t.empty}</p>;

  function write(typed: ProjectItem) {
    const change = (now: SermonRecord) => changeMove(now, index, typed, writesBody);
    if (writesBody) editOutline(sermon, change);
    else void changeSermon(sermon.id, change, { workspace });
  }
  const field = FIELDS[tab];
  const titleOf = ({ heading, claim }: ProjectItem) => textOf(heading) || textOf(claim) || t.pointFallback;
  return (
    <div className="hv-moves">
      <p className="hvi-hint">{t.hint}</p>
      <div className="hv-choices" role="group" aria-label={t.moves}>
        {moves.map((each, at) => (
          <button key={at} type="button" aria-pressed={at === index} onClick={() => setIndex(at)}>
            {toRomanNumeral(at + 1)}. {titleOf(each)}
          </button>
        ))}
      </div>
      <div className="hv-choices" role="group" aria-label={titleOf(move)}>
        {TABS.map((name) => (
          <button key={name} type="button" aria-pressed={name === tab} onClick={() => setTab(name)}>
            {t.tabs[name]}
          </button>
        ))}
      </div>
      {/* Each move and tab has fields of its own, so that no half-typed text stays behind. */}
      <div className="hv-fields" key={`${index} ${tab}`}>
        {tab === 'claim' &&
          CLAIM_FIELDS.map((name) => (
            <OutlineField
              key={name}
              label={t.fields[name]}
              value={textOf(move[name])}
              onChange={(text) => write(name === 'heading' ? { heading: text, claim: text } : { [name]: text })}
            />
          ))}
        {field && (
          <OutlineField
            label={t.tabs[tab]}
            rows={7}
            value={textOf(move[field])}
            onChange={(text) => write({ [field]: text })}
          />
        )}
        {tab === 'bodyPreview' && <MovePreview sermon={sermon} index={index} move={move} />}
      </div>
    </div>
  );
}

function MovePreview({ sermon, index, move }: { sermon: SermonRecord; index: number; move: ProjectItem }) {
  const { tabs } = useTexts(pericopeTexts).manuscript;
  return (
    <div className="hv-move-preview">
      <p className="hv-cap">{textOf(move.textRange)}</p>
      {previewOf(sermon, index, move).map(
        ({ title, text }) =>
          text && (
            <section key={title}>
              <h4>{title}</h4>
              <Paragraph text={text} />
            </section>
          ),
      )}
      {textOf(move.illustration).trim() && (
        <section>
          <h4>{tabs.illustration}</h4>
          <Paragraph text={move.illustration} />
        </section>
      )}
    </div>
  );
}
