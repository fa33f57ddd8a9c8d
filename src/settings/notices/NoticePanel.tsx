/*
 * Puts a bell with a count in the page and, once it is clicked, a movable window with the update
 * on offer and the announcements. NoticePanel starts the polling and holds the open flag and the
 * chosen position, while the notices themselves come from announcementStore and the update state
 * from the host's IPC messages. Marking a notice as read goes back to that store, and since the
 * bell and the list both subscribe to it, the count and the order change together.
 */
import './notices.css';
import { Bell, Download, X } from 'lucide-react';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import {
  announce,
  armInteractionGuard,
  classNames,
  getIpcRenderer,
  isInteractionGuardActive,
  openExternalUrl,
  useDraggablePanel,
  useI18n,
  useResizablePanel,
} from '../../platform';
import { Badge, Button, ModalFrame, PanelResizeHandles } from '../../platform/ui';
import { invokeUpdateIpc, isOfferPhase, onUpdateIpc, readUpdateState, type UpdateState } from '../updates/updateState';
import {
  acknowledgeAnnouncement,
  announcementStore,
  clearNewArrivals,
  refreshAnnouncements,
  startAnnouncementPolling,
} from './announcementStore';
import { type AppNotice, noticeKindText } from './seenNotices';

/**
 * Stem of two keys: `_size` is appended for the window's size and `_pos` for its place.
 */
const STORAGE_KEY = 'halvenmoor.notifications.panel';
const EDGE = 8;
const TAB_LETTERS = 18;
const BODY_LINES = 20;

/** The first lines of a text that say something. */
const previewLines = (text: string, count: number) =>
  text
    .split(/\r?\n/)
    .map((line) => line.trim())
    .filter(Boolean)
    .slice(0, count)
    .join('\n');

/**
 * A missing address counts as an empty one and fails the test, so Reader offers the download
 * button only for http and https.
 */
const isWebLink = (address?: string) => /^https?:\/\//i.test(address ?? '');

/**
 * Asks the host first. Without an IPC renderer the optional call yields undefined, and a rejected
 * promise takes its place, so a missing host and a failing one both end in openExternalUrl.
 */
function openFile(address: string): void {
  const opened = getIpcRenderer()?.invoke('shell:open-external', address) ?? Promise.reject();
  opened.catch(() => openExternalUrl(address));
}

/**
 * Stays null until a first readable state has come, either as the answer to the question or as a
 * message the host sends by itself.
 */
function useHostUpdate(): UpdateState | null {
  const [state, setState] = useState<UpdateState | null>(null);
  useEffect(() => {
    // Both ways in share this reader. An answer that readUpdateState turns into null leaves the
    // state before in place instead of wiping it.
    const take = (answer: unknown) => setState((before) => readUpdateState(answer) ?? before);
    invokeUpdateIpc('app-update:get-status').then(take, () => {});
    // What onUpdateIpc returns serves as the cleanup of the effect, so the subscription ends with
    // the component.
    return onUpdateIpc('app-update-status', take);
  }, []);
  return state;
}

function UpdateStrip({ update }: { update: UpdateState }) {
  const t = useI18n().t.header;
  const [busy, setBusy] = useState(false);
  const isReady = update.phase === 'ready';
  // The button stays disabled until the call settles. The failure is swallowed on the way, so the
  // line that enables it again is reached in that case too.
  async function act() {
    setBusy(true);
    // The host reports by itself how it goes.
    await invokeUpdateIpc(isReady ? 'app-update:install' : 'app-update:download').catch(() => {});
    setBusy(false);
  }
  return (
    <section className="hv-notices__update">
      <b>{t.updateAvailable}</b>
      <p>
        v{update.currentVersion || '?'} → v{update.availableVersion}
      </p>
      <div className="hv-line">
        <Button size="sm" disabled={busy} onClick={act}>
          {busy && <span className="hvi-spinner" />}
          {isReady ? t.installNow : t.downloadUpdate}
        </Button>
        <Button size="sm" variant="secondary" onClick={() => announce('app-update:open-dialog', undefined)}>
          {t.openUpdateDialog}
        </Button>
      </div>
    </section>
  );
}

function Reader({ notice, isUnread }: { notice: AppNotice; isUnread: boolean }) {
  const t = useI18n().t.header;
  // The empty default gives the click handler below a plain string; it also fails isWebLink, which
  // hides the button.
  const { downloadUrl = '' } = notice;
  const article = useRef<HTMLElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the notice before was read to its end.
  useLayoutEffect(() => {
    // The element that scrolls is the direct parent, the body of the dialog, because Announcements
    // renders only a fragment around the article. An extra wrapper here would stop the reset from
    // reaching it.
    const page = article.current?.parentElement;
    if (page) page.scrollTop = 0;
  }, [notice.id]);
  return (
    <article ref={article} className="hv-notices__reader">
      <p className="hv-line">
        <Badge text={noticeKindText(notice)} />
        {isUnread && <Badge text={t.unread} tone="info" />}
      </p>
      <h3>{notice.title}</h3>
      <p className="hv-notices__body">{previewLines(notice.body, BODY_LINES)}</p>
      <div className="hv-line">
        {isWebLink(downloadUrl) && (
          <Button size="sm" variant="secondary" onClick={() => openFile(downloadUrl)}>
            <Download size={14} aria-hidden />
            {t.downloadFile}
          </Button>
        )}
        {isUnread && (
          <Button size="sm" variant="secondary" onClick={() => acknowledgeAnnouncement(notice)}>
            {t.markRead}
          </Button>
        )}
      </div>
    </article>
  );
}

/**
 * Unread notices come first, and within both halves the order of the store is kept: A, B, C with
 * only B unread becomes B, A, C. The selection is a position in this list, not an id, so position
 * 0 shows B now and A once B has been read.
 */
function Announcements({ selected, onSelect }: { selected: number; onSelect(index: number): void }) {
  const t = useI18n().t.header;
  const { announcements, pending } = useStore(announcementStore);
  const unread = new Set(pending.map(({ id }) => id));
  const isUnread = ({ id }: AppNotice) => unread.has(id);
  const notices = [...announcements.filter(isUnread), ...announcements.filter((notice) => !isUnread(notice))];
  // The list may have become shorter since.
  const shown = notices[selected] ?? notices[0];
  if (!shown) return <p className="hvi-empty hvi-empty--compact">{t.noNotifications}</p>;
  return (
    <>
      {notices.length > 1 && (
        <div className="hv-choices">
          {notices.map((notice, index) => (
            <button key={notice.id} type="button" aria-pressed={notice === shown} onClick={() => onSelect(index)}>
              {notice.title.slice(0, TAB_LETTERS)}
              {isUnread(notice) && <span className="hv-notices__dot" role="img" aria-label={t.unread} />}
            </button>
          ))}
        </div>
      )}
      <Reader notice={shown} isUnread={isUnread(shown)} />
    </>
  );
}

/**
 * The selection comes from outside because this window is unmounted whenever it closes.
 */
interface NoticeWindowProps {
  update: UpdateState | null;
  selected: number;
  onSelect(index: number): void;
  onClose(): void;
}

function NoticeWindow({ update, selected, onSelect, onClose }: NoticeWindowProps) {
  const t = useI18n().t.header;
  const head = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLElement | null>(null);
  useEffect(() => {
    // ModalFrame is given no ref here, so the dialog element is looked up from the head once both
    // are in the document. The drag hook works with this ref.
    panel.current = head.current?.closest<HTMLElement>('[role=dialog]') ?? null;
    void refreshAnnouncements(true);
  }, []);
  // Dragging and resizing both arm this guard when they end. The frame's close request is ignored
  // while it is active, so the end of a drag cannot shut the window; the X button calls onClose
  // directly and is not held back.
  const guard = useRef(0);
  const onInteractionEnd = () => armInteractionGuard(guard);
  const { size, panelSizeStyle, onResizePointerDown, onResizeKeyDown } = useResizablePanel({
    storageKey: `${STORAGE_KEY}_size`,
    defaultWidth: 420,
    defaultHeight: 520,
    minWidth: 320,
    minHeight: 280,
    maxHeight: () => innerHeight - 2 * EDGE,
    onInteractionEnd,
  });
  // Near the right edge at first: a viewport 1280 wide and a panel of 420 give 1280 - 420 - 16 =
  // 844, while a viewport of 400 would give -36 and is raised to 8. Kept as state without a
  // setter, so that later resizing does not move the starting place.
  const [place] = useState({ x: Math.max(EDGE, innerWidth - size.width - 2 * EDGE), y: 96 });
  const { panelStyle, onDragHandleMouseDown, onDragHandleKeyDown } = useDraggablePanel(
    panel,
    `${STORAGE_KEY}_pos`,
    () => place,
    { panelSize: size, onInteractionEnd },
  );
  return (
    <ModalFrame
      onClose={() => {
        if (!isInteractionGuardActive(guard.current)) onClose();
      }}
      layerClassName="hv-notices-layer"
      className="hvi-dialog hv-notices"
      aria-label={t.notifications}
      style={{ ...panelStyle, ...panelSizeStyle }}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a handle for the pointer and the arrow keys */}
      <div
        ref={head}
        className="hvi-dialog__head"
        title={t.dragHint}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys move the window
        tabIndex={0}
        onPointerDown={onDragHandleMouseDown}
        onKeyDown={onDragHandleKeyDown}
      >
        <Bell size={18} aria-hidden />
        <h2 className="hvi-dialog__title">
          {t.notifications}
          <small>{t.notificationsHint}</small>
        </h2>
        <Button variant="ghost" size="sm" icon aria-label={t.notifications} onClick={onClose}>
          <X size={18} aria-hidden />
        </Button>
      </div>
      <div className="hvi-dialog__body hv-notices__content kv-scroll">
        {update && <UpdateStrip update={update} />}
        <Announcements selected={selected} onSelect={onSelect} />
      </div>
      <PanelResizeHandles {...{ onResizePointerDown, onResizeKeyDown }} title={t.resizeHint} />
    </ModalFrame>
  );
}

/** The bell of the top bar, and the notices behind it. */
export default function NoticePanel() {
  const t = useI18n().t.header;
  const { pending, newArrivals } = useStore(announcementStore);
  const host = useHostUpdate();
  const [isOpen, setIsOpen] = useState(false);
  const [selected, setSelected] = useState(0);
  // The function is itself the effect, and the stop function it returns becomes the cleanup.
  useEffect(startAnnouncementPolling, []);

  // An update is shown and counted only if the host has updates enabled, names a version and is in
  // a phase that offers one.
  const update = host?.enabled && host.availableVersion && isOfferPhase(host) ? host : null;
  // The update counts as one more notice: nine unread and an update make 10, shown as "9+". Zero
  // becomes an empty string, which hides the number and leaves the label without a trailing space.
  const count = pending.length + (update ? 1 : 0);
  const shownCount = count > 9 ? '9+' : String(count || '');
  return (
    <>
      <button
        type="button"
        className={classNames('btn btn-ghost btn-icon hv-bell', newArrivals.length > 0 && 'hv-bell--new')}
        aria-label={`${t.notifications} ${shownCount}`.trim()}
        title={t.notifications}
        aria-haspopup="dialog"
        onClick={() => {
          // Only the highlight goes out here. The number stays, because it is counted from what is
          // still unread.
          clearNewArrivals();
          setIsOpen(true);
        }}
      >
        <Bell size={18} aria-hidden />
        {shownCount && <span className="hv-bell__count">{shownCount}</span>}
      </button>
      {isOpen && (
        <NoticeWindow update={update} selected={selected} onSelect={setSelected} onClose={() => setIsOpen(false)} />
      )}
    </>
  );
}
