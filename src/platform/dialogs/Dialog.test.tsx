import { fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, onTestFinished, test, vi } from 'vitest';
import { ChoiceSelect } from '../widgets/ChoiceSelect';
import { ConfirmDialogHost } from './ConfirmDialogHost';
import { Dialog } from './Dialog';
import { useUnsavedInput } from './unsavedInput';

const press = (key: string) => fireEvent.keyDown(document.activeElement ?? document.body, { key });
const focusedName = () => document.activeElement?.getAttribute('aria-label') ?? document.activeElement?.textContent;

test('Escape closes the topmost layer only, and the focus returns to where it was', () => {
  const close = vi.fn();
  const choose = vi.fn();
  const options = [
    { value: '', label: '전체' },
    { value: 'nt', label: '신약' },
  ];
  const dialog = (
    <Dialog title="역본 선택" onClose={close}>
      <ChoiceSelect label="범위" value="nt" options={options} onChange={choose} />
    </Dialog>
  );
  const { rerender } = render(<button type="button">열기</button>);
  screen.getByText('열기').focus();
  rerender(
    <>
      <button type="button">열기</button>
      {dialog}
    </>,
  );
  const select = screen.getByRole('button', { name: '범위: 신약' });
  select.focus();
  fireEvent.click(select);
  expect(focusedName()).toBe('신약');
  press('ArrowUp');
  expect(focusedName()).toBe('전체');

  press('Escape');
  expect([screen.queryByRole('listbox'), close.mock.calls.length]).toEqual([null, 0]);
  expect(document.activeElement).toBe(select);
  press('Escape');
  expect(close).toHaveBeenCalledOnce();
  expect(choose).not.toHaveBeenCalled();

  rerender(<button type="button">열기</button>);
  expect(focusedName()).toBe('열기');
});

test('a dialog in the place of another gives the focus back to where it was before both', () => {
  const page = (title?: string) => (
    <>
      <button type="button">열기</button>
      {title && (
        <Dialog key={title} title={title} onClose={() => {}}>
          <input data-autofocus aria-label={title} />
        </Dialog>
      )}
    </>
  );
  const { rerender } = render(page());
  screen.getByText('열기').focus();
  for (const title of ['종류', '일정']) {
    rerender(page(title));
    expect(focusedName()).toBe(title);
  }
  rerender(page());
  expect(focusedName()).toBe('열기');
});

test.each([
  ['is gone', false, '예화 찾기'],
  ['was disabled for a while', true, '찾기'],
])('when a message closes whose button %s, the focus is near it', async (_, stays, focused) => {
  const page = (hasButton: boolean, message?: ReactNode) => (
    <>
      <ConfirmDialogHost />
      <section aria-label="예화 찾기">{hasButton && <button type="button">찾기</button>}</section>
      {message}
    </>
  );
  const { rerender } = render(page(true));
  const button = screen.getByText('찾기');
  button.focus();
  // Browsers do so when a control is disabled.
  button.blur();
  rerender(
    page(
      stays,
      <Dialog title="오류" onClose={() => {}}>
        <p>다시 시도해 주세요.</p>
      </Dialog>,
    ),
  );
  expect(document.activeElement).toBe(screen.getByRole('dialog'));
  rerender(page(stays));
  await waitFor(() => expect(focusedName()).toBe(focused));
});

test('the focus stays in the dialog below, although the button that opened the upper one is gone', () => {
  const page = (step?: 'login' | 'account' | 'done') => (
    <>
      <button type="button">열기</button>
      {step && (
        <Dialog title="보관" onClose={() => {}}>
          {step === 'login' && <input data-autofocus aria-label="로그인" />}
        </Dialog>
      )}
      {step === 'account' && (
        <Dialog title="내 계정" onClose={() => {}}>
          <input data-autofocus aria-label="이메일" />
        </Dialog>
      )}
    </>
  );
  const { rerender } = render(page());
  screen.getByText('열기').focus();
  for (const [step, name] of [
    ['login', '로그인'],
    ['account', '이메일'],
  ] as const) {
    rerender(page(step));
    expect(focusedName()).toBe(name);
  }
  rerender(page('done'));
  expect(document.activeElement).toBe(screen.getByRole('dialog', { name: '보관' }));
  rerender(page());
  expect(focusedName()).toBe('열기');
});

test('a dialog that opens by itself hears Escape as soon as it is seen, and so does the one below when it has closed', async () => {
  const page = document.body.appendChild(document.createElement('main'));
  const seen = (title: string, isThere = true) =>
    new Promise<void>((resolve) => {
      const watch = new MutationObserver(() => {
        if ((screen.queryByRole('dialog', { name: title }) !== null) !== isThere) return;
        watch.disconnect();
        resolve();
      });
      watch.observe(document.body, { childList: true });
    });
  const closed: string[] = [];
  const root = createRoot(page);
  // Without `act`, which runs all effects at once.
  const show = (...titles: string[]) =>
    setTimeout(() =>
      root.render(
        titles.map((title) => (
          <Dialog key={title} title={title} onClose={() => closed.push(title)}>
            …
          </Dialog>
        )),
      ),
    );
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', false);
  onTestFinished(() => {
    root.unmount();
    page.remove();
    vi.unstubAllGlobals();
  });
  show('설정');
  await seen('설정');
  press('Escape');
  show('설정', '환영');
  await seen('환영');
  press('Escape');
  show('설정');
  await seen('환영', false);
  press('Escape');
  expect(closed).toEqual(['설정', '환영', '설정']);
});

test('Tab stays inside the dialog', () => {
  render(
    <Dialog title="이름 수정" onClose={() => {}} actions={<button type="button">저장</button>}>
      <input data-autofocus aria-label="이름" />
    </Dialog>,
  );
  expect(focusedName()).toBe('이름');
  screen.getByText('저장').focus();
  press('Tab');
  expect(focusedName()).toBe('닫기');
  fireEvent.keyDown(document.activeElement as Element, { key: 'Tab', shiftKey: true });
  expect(focusedName()).toBe('저장');
});

test('the backdrop closes only on a press that began on it', () => {
  const close = vi.fn();
  render(
    <Dialog title="메모" onClose={close}>
      <p>본문</p>
    </Dialog>,
  );
  const [backdrop] = screen.getAllByRole('button', { name: '닫기' }) as [HTMLElement];
  fireEvent.pointerDown(screen.getByText('본문'));
  fireEvent.click(backdrop, { detail: 1 });
  expect(close).not.toHaveBeenCalled();
  fireEvent.pointerDown(backdrop);
  fireEvent.click(backdrop, { detail: 1 });
  expect(close).toHaveBeenCalledOnce();
});

test('the browser asks before the page goes only while a dialog holds unsaved input', () => {
  const goes = () => dispatchEvent(new Event('beforeunload', { cancelable: true }));
  const { rerender, unmount } = renderHook(useUnsavedInput, { initialProps: false });
  const first = goes();
  rerender(true);
  const typed = goes();
  rerender(false);
  const saved = goes();
  rerender(true);
  unmount();
  expect([first, typed, saved, goes()]).toEqual([true, false, true, true]);
});

test('dialogs that nobody has asked for wait for the open one, and for each other', async () => {
  const closed = new Set<string>();
  const page = () => (
    <>
      {['내 계정', '새 소식', '편집 기기']
        .filter((title) => !closed.has(title))
        .map((title) => (
          <Dialog key={title} title={title} unasked={title !== '내 계정'} onClose={() => {}}>
            {title}
          </Dialog>
        ))}
    </>
  );
  const { rerender } = render(page());
  for (const title of ['내 계정', '새 소식', '편집 기기']) {
    await waitFor(() => expect(screen.getAllByRole('dialog').map((each) => each.textContent)).toEqual([title + title]));
    closed.add(title);
    rerender(page());
  }
});

test('a choice that names its field itself is read once', () => {
  render(<ChoiceSelect label="예배" value="" options={[{ value: '', label: '예배: 전체' }]} onChange={() => {}} />);
  expect(screen.getByRole('button').getAttribute('aria-label')).toBe('예배: 전체');
});
