import { Ellipsis } from 'lucide-react';
import { useRef, useState } from 'react';
import {
  chooseImageAspectRatio,
  inBackground,
  pickLocaleText,
  showAlertDialog,
  showConfirmDialog,
  showExportWaitOverlay,
  useDraggablePanel,
  useResizablePanel,
  wait,
} from '../../src/platform';
import { Button, Dialog, Fold, MenuButton, MenuItem, PanelResizeHandles } from '../../src/platform/ui';
import { Row, Section } from './Section';

export function Layers() {
  const [dialogOpen, setDialogOpen] = useState(false);
  const [panelOpen, setPanelOpen] = useState(false);
  const message = pickLocaleText('설교 3편을 휴지통으로 옮길까요?', 'Move 3 sermons to the trash?');

  const showWaiting = async () => {
    const remove = showExportWaitOverlay('pdf');
    await wait(1500);
    remove();
  };
  return (
    <Section title={pickLocaleText('대화 상자와 창', 'Dialogs and panels')}>
      <Row>
        <Button variant="secondary" onClick={() => setDialogOpen(true)}>
          {pickLocaleText('대화 상자', 'Dialog')}
        </Button>
        <Button variant="secondary" onClick={() => showConfirmDialog(message)}>
          {pickLocaleText('질문', 'Question')}
        </Button>
        <Button
          variant="secondary"
          onClick={() =>
            showConfirmDialog({
              title: pickLocaleText('설교 삭제', 'Delete sermons'),
              message,
              tone: 'danger',
              confirmLabel: pickLocaleText('휴지통으로', 'Move to trash'),
            })
          }
        >
          {pickLocaleText('위험한 질문', 'Dangerous question')}
        </Button>
        <Button variant="secondary" onClick={() => showAlertDialog(pickLocaleText('저장했습니다.', 'Saved.'))}>
          {pickLocaleText('알림', 'Message')}
        </Button>
        <Button variant="secondary" onClick={() => inBackground('wait notice', showWaiting)}>
          {pickLocaleText('변환 대기', 'Wait for a document')}
        </Button>
        <Button variant="secondary" onClick={() => inBackground('aspect ratio', chooseImageAspectRatio)}>
          {pickLocaleText('화면 비율', 'Aspect ratio')}
        </Button>
        <Button variant="secondary" aria-expanded={panelOpen} onClick={() => setPanelOpen(!panelOpen)}>
          {pickLocaleText('떠 있는 창', 'Floating panel')}
        </Button>
        <MenuButton name={pickLocaleText('더 보기', 'More')} icon={<Ellipsis size={18} aria-hidden />}>
          <MenuItem onSelect={() => setDialogOpen(true)}>{pickLocaleText('이름 바꾸기', 'Rename')}</MenuItem>
          <MenuItem onSelect={() => setPanelOpen(true)}>{pickLocaleText('메모 열기', 'Open notes')}</MenuItem>
        </MenuButton>
      </Row>
      <Fold title={pickLocaleText('자세히', 'Details')}>
        <p className="hvi-hint">{pickLocaleText('펼칠 때만 있는 내용입니다.', 'It exists only while it is open.')}</p>
      </Fold>
      {dialogOpen && <NameDialog onClose={() => setDialogOpen(false)} />}
      {panelOpen && <Panel />}
    </Section>
  );
}

function NameDialog({ onClose }: { onClose(): void }) {
  return (
    <Dialog
      title={pickLocaleText('이름 바꾸기', 'Rename')}
      onClose={onClose}
      actions={
        <>
          <Button variant="secondary" onClick={onClose}>
            {pickLocaleText('취소', 'Cancel')}
          </Button>
          <Button onClick={onClose}>{pickLocaleText('저장', 'Save')}</Button>
        </>
      }
    >
      <label className="hvi-field">
        <span className="hvi-label">{pickLocaleText('설교 제목', 'Sermon title')}</span>
        <input
          className="hvi-input"
          data-autofocus
          defaultValue={pickLocaleText('말씀이 육신이 되어', 'The Word became flesh')}
        />
      </label>
    </Dialog>
  );
}

function Panel() {
  const panel = useRef<HTMLElement>(null);
  const { panelSizeStyle, size, ...handles } = useResizablePanel({
    storageKey: 'dev.panel.size',
    defaultWidth: 340,
    defaultHeight: 200,
    minWidth: 260,
    minHeight: 140,
  });
  const { panelStyle, onDragHandleMouseDown, onDragHandleKeyDown } = useDraggablePanel(
    panel,
    'dev.panel.position',
    () => ({ x: innerWidth - 380, y: innerHeight - 240 }),
    { panelSize: size },
  );
  const title = pickLocaleText('말씀 메모', 'Notes');
  return (
    <aside ref={panel} className="dev-panel" aria-label={title} style={{ ...panelStyle, ...panelSizeStyle }}>
      <div
        role="button"
        tabIndex={0}
        className="dev-panel__head"
        onMouseDown={onDragHandleMouseDown}
        onKeyDown={onDragHandleKeyDown}
      >
        {title}
      </div>
      <p>{pickLocaleText('끌거나 화살표 키로 옮깁니다.', 'Drag it, or use the arrow keys.')}</p>
      <PanelResizeHandles {...handles} title={pickLocaleText('크기 바꾸기', 'Resize')} />
    </aside>
  );
}
