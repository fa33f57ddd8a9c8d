import {
  AlignLeft,
  Download,
  FileDown,
  FileText,
  FileType,
  ListTree,
  MessageSquare,
  Move,
  Plus,
  Printer,
  Sparkles,
  Trash2,
} from 'lucide-react';
import { type PointerEvent, type ReactNode, useRef } from 'react';
import { sermonDraftingTexts, sermonTexts } from '../../../i18n';
import { type IconComponent, useTexts } from '../../../platform';
import { Button, MenuButton, MenuItem, Switch } from '../../../platform/ui';
import type { SermonSide } from '../../documents';
import { openSummaryDialog } from '../../drafting/summary';
import { useSection } from '../../list/sections';
import { ConsultationButton, openConsultation } from '../../methods/WritingConsultationChatWindow';
import { setOutline, useOutlines } from '../../open/choices';
import { deleteOneSermon } from '../../open/lifeCycle';
import { useOpenSermon, useWorkspace } from '../../open/useOpenSermon';
import { showOutline } from '../../structure/mainPoints';
import { exportSermonPdf, exportSermonText, exportSermonWord, printSermon } from '../../transfer/sermonExports';
import { useIsPaper, useRewrite } from './useRewrite';

const EXPORTS = [
  { id: 'print', icon: Printer, run: printSermon },
  { id: 'word', icon: FileType, run: exportSermonWord },
  { id: 'pdf', icon: FileDown, run: exportSermonPdf },
  { id: 'txt', icon: FileText, run: exportSermonText },
] as const;

const EDGE = 8;

const Item = ({
  icon: Icon,
  label,
  ...item
}: {
  icon: IconComponent;
  label: string;
  risk?: boolean;
  onSelect(): void;
}) => (
  <MenuItem icon={<Icon size={16} />} {...item}>
    {label}
  </MenuItem>
);

function ExportItems() {
  const t = useTexts(sermonTexts).exports;
  const workspace = useWorkspace();
  return EXPORTS.map(({ id, icon, run }) => (
    <Item key={id} icon={icon} label={t[id]} onSelect={() => run(workspace)} />
  ));
}

function useSide(): [SermonSide, (side: SermonSide) => void] {
  const workspace = useWorkspace();
  return [
    useOutlines((all) => all[workspace].side),
    (side) => (side === 'fields' ? showOutline(workspace) : setOutline(workspace, { side })),
  ];
}

const showChat = () => useSection.setState({ view: 'chat' });

export function ActionBar() {
  const { buttons, sides, exports } = useTexts(sermonTexts);
  const workspace = useWorkspace();
  const [side, showSide] = useSide();
  const isDrafting = useSection(({ section }) => section === 'ai');
  return (
    <div className="hv-line hv-end hv-desk-wide">
      <Switch
        label={sides.name}
        value={side}
        options={(['manuscript', 'fields'] as const).map((value) => ({ value, label: sides[value] }))}
        onChange={showSide}
      />
      <Button variant="ghost" size="sm" onClick={openSummaryDialog}>
        <AlignLeft size={15} aria-hidden />
        {buttons.summary}
      </Button>
      {(workspace === 'analysis' || !isDrafting) && <ConsultationButton />}
      {workspace === 'management' && isDrafting && (
        <Button
          variant="ghost"
          size="sm"
          icon
          data-help="sermon.assistant"
          aria-label={buttons.assistant}
          title={buttons.assistant}
          onClick={showChat}
        >
          <MessageSquare size={15} aria-hidden />
        </Button>
      )}
      <MenuButton name={exports.name} showName size="sm" icon={<Download size={15} aria-hidden />}>
        <ExportItems />
      </MenuButton>
    </div>
  );
}

/** Moves the menu that it stands in, which stays inside the window. */
function MenuDragHandle({ label }: { label: string }) {
  const grabbed = useRef<{ x: number; y: number } | null>(null);

  function move({ currentTarget, clientX, clientY, pointerId, type }: PointerEvent) {
    const menu = currentTarget.parentElement;
    if (!menu) return;
    const { left, top, width, height } = menu.getBoundingClientRect();
    if (type === 'pointerdown') {
      currentTarget.setPointerCapture(pointerId);
      grabbed.current = { x: clientX - left, y: clientY - top };
    }
    if (!grabbed.current) return;
    const inside = (wanted: number, room: number) => `${Math.max(EDGE, Math.min(room - EDGE, wanted))}px`;
    Object.assign(menu.style, {
      position: 'fixed',
      positionArea: 'none',
      positionTryFallbacks: 'none',
      margin: 0,
      inset: `${inside(clientY - grabbed.current.y, innerHeight - height)} auto auto ${inside(clientX - grabbed.current.x, innerWidth - width)}`,
    });
  }

  return (
    <div
      className="hv-menu__item hv-cap hv-menu-drag"
      aria-hidden
      onPointerDown={move}
      onPointerMove={move}
      onLostPointerCapture={() => {
        grabbed.current = null;
      }}
      onClick={(event) => {
        event.stopPropagation();
        // Where Escape closes it.
        event.currentTarget.parentElement?.focus();
      }}
    >
      <Move size={16} />
      {label}
    </div>
  );
}

/** The same commands where the window is narrow, with those of `children`. */
export function ActionMenu({ startNew, children }: { startNew: { label: string; run(): void }; children?: ReactNode }) {
  const { buttons, sides } = useTexts(sermonTexts);
  const { regenerate } = useTexts(sermonDraftingTexts);
  const workspace = useWorkspace();
  const [side, showSide] = useSide();
  const id = useOpenSermon(({ sermon }) => sermon.id) ?? '';
  const isPaper = useIsPaper();
  const rewrite = useRewrite();
  const isDrafting = useSection(({ section }) => section === 'ai') && workspace === 'management';
  const other = side === 'fields' ? 'manuscript' : 'fields';
  return (
    <MenuButton name={buttons.more} className="hv-desk-narrow">
      {isPaper && (
        <>
          <Item icon={ListTree} label={sides[other]} onSelect={() => showSide(other)} />
          <Item icon={AlignLeft} label={buttons.summary} onSelect={openSummaryDialog} />
          <Item icon={MessageSquare} label={buttons.assistant} onSelect={isDrafting ? showChat : openConsultation} />
        </>
      )}
      {rewrite && <Item icon={Sparkles} label={regenerate} onSelect={rewrite} />}
      <Item icon={Plus} label={startNew.label} onSelect={startNew.run} />
      <Item
        icon={Trash2}
        label={buttons.deleteCurrent[workspace]}
        risk
        onSelect={() => deleteOneSermon(id, workspace)}
      />
      {isPaper && (
        <>
          <hr />
          <ExportItems />
        </>
      )}
      {children}
      <hr />
      <MenuDragHandle label={buttons.dragToMove} />
    </MenuButton>
  );
}
