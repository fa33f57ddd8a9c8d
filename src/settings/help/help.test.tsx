import { fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import '../../features';
import { api } from '../../api';
import { announce } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import type { FaqShot } from './content/shapes';
import { FaqShotFigure, FaqShotViewer, faqShotMarkStarts } from './FaqShots';
import HelpCenter from './HelpCenter';

beforeEach(() => {
  // happy-dom opens no modal dialogs.
  HTMLDialogElement.prototype.showModal ??= function (this: HTMLDialogElement) {
    this.open = true;
  };
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.resetModules();
  delete window.__KV_HOST__;
});

const show = () => render(<HelpCenter />, { wrapper: I18nProvider });
const press = (name: string | RegExp) => fireEvent.click(screen.getByRole('button', { name }));
const openTab = press;

test('each card of the overview opens the guide that is about it', () => {
  show();
  for (const [card, guide] of [
    [/^NEW\s*새 설교 작업실/, '설교 작업실'],
    [/^NEW\s*정돈된 자료 보관함/, '자료 보관함'],
    [/^NEW\s*암호화 백업/, '설정'],
    [/^설교 분석.*도움말 열기$/, '설교 분석'],
    [/^이미지 · PPT.*도움말 열기$/, 'PPT'],
  ] as const) {
    openTab('핵심 기능');
    press(card);
    const current = within(screen.getByRole('navigation', { name: '도움말 목차' }))
      .getAllByRole('button')
      .filter((menu) => menu.hasAttribute('aria-current'));
    expect(current.map((menu) => menu.textContent)).toEqual([guide]);
  }
  // The library of PDF books exists only when the program was started with it.
  expect(screen.queryByRole('button', { name: '책' })).toBeNull();
});

test('questions are found by their words, in a topic or in all of them', () => {
  show();
  openTab('궁금해요');
  const questions = () => screen.getAllByRole('button', { expanded: false });
  const search = screen.getByRole('textbox');
  expect(questions()).toHaveLength(25);

  fireEvent.change(search, { target: { value: '  PPTX ' } });
  expect(questions()).toHaveLength(1);
  fireEvent.click(questions()[0] as HTMLElement);
  expect(screen.getByText(/설교를 고르면 슬라이드가 저절로/)).toBeTruthy();

  fireEvent.change(search, { target: { value: '없는낱말' } });
  expect(screen.getByText(/찾는 질문이 없습니다/)).toBeTruthy();
  press('지우기');
  press(/^문제 해결/);
  expect(questions()).toHaveLength(1);
  fireEvent.click(questions()[0] as HTMLElement);
  expect(screen.queryByRole('button', { name: '메뉴 안내에서 자세히 보기' })).toBeNull();
});

test('the words of a search stand in any order', () => {
  show();
  openTab('궁금해요');
  const questions = () => screen.getAllByRole('button', { expanded: false }).map(({ textContent }) => textContent);
  const search = screen.getByRole('textbox');
  fireEvent.change(search, { target: { value: '비밀번호 잃' } });
  expect(questions().join('\n')).toContain('비밀번호');
  const found = questions();
  fireEvent.change(search, { target: { value: '잃  비밀번호' } });
  expect(questions()).toEqual(found);
});

test('a typed apostrophe finds the printed one', () => {
  localStorage.setItem('halvenmoor_app_locale', 'en');
  show();
  openTab('FAQ');
  fireEvent.change(screen.getByRole('textbox'), { target: { value: "can't be brought back" } });
  expect(screen.getAllByRole('button', { expanded: false })).toHaveLength(1);
});

test('the figure in won holds only the rates that are shown', async () => {
  const total = { supplierUsd: 1, requests: 3, estimatedKrw: 1400, estimatedPayingKrw: 1903 };
  const answer = { data: { total, feeBreakdown: { bankSpreadPercent: 3, vatPercent: 10 } } };
  const load = vi.spyOn(api, 'getAiMetrics').mockResolvedValue(answer as never);
  show();
  openTab('비용·저장');
  expect(await screen.findByText('$1.0000')).toBeTruthy();
  expect(screen.getByText('₩1,626')).toBeTruthy();

  load.mockClear();
  for (let request = 0; request < 5; request++) announce('ai-usage-updated');
  await waitFor(() => expect(load).toHaveBeenCalledOnce());
  // A failure takes away figures that may no longer be true.
  load.mockRejectedValue(new Error('offline'));
  window.dispatchEvent(new Event('focus'));
  await waitFor(() => expect(screen.queryByText('$1.0000')).toBeNull());
  expect(screen.getByText('2.5%')).toBeTruthy();
  load.mockRestore();
});

/** The contact tab of a build with these settings. */
async function contactTab(settings: Record<string, string>) {
  for (const [name, value] of Object.entries(settings)) vi.stubEnv(name, value);
  vi.resetModules();
  await import('../../features');
  const [{ HelpContactTab }, ui] = await Promise.all([import('./HelpContactTab'), import('../../platform/ui')]);
  render(<HelpContactTab />, { wrapper: ui.I18nProvider });
}

test('a build without a support desk says so, and shows no address', async () => {
  await contactTab({});
  expect(screen.getByText(/고객 지원 창구가 없습니다/)).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
  expect(screen.getByText(/프로그램 버전 v\d+\.\d+\.\d+을 함께/)).toBeTruthy();
});

test('mail and telephone leave through the desktop host, never through the window', async () => {
  const invoke = vi.fn(async () => null);
  window.__KV_HOST__ = { invoke };
  const leave = vi.spyOn(window.location, 'assign').mockImplementation(() => {});
  await contactTab({ VITE_SUPPORT_EMAIL: 'help@example.org', VITE_SUPPORT_PHONE: '+82 2-123 4567' });
  press('메일 보내기');
  press(/전화 걸기/);
  await waitFor(() => expect(invoke).toHaveBeenCalledTimes(2));
  expect(invoke.mock.calls).toEqual([
    ['open_contact_link', { url: 'mailto:help@example.org' }],
    ['open_contact_link', { url: 'tel:+822-1234567' }],
  ]);

  delete window.__KV_HOST__;
  await import('../../features');
  const { openHelpLink } = await import('./helpLinks');
  await openHelpLink(' MAILTO:stranger@example.org?attach=/etc/passwd ');
  expect(leave).toHaveBeenCalledExactlyOnceWith('mailto:help@example.org');
});

const PICTURE = 'data:image/gif;base64,R0lGODlhAQABAAAAACwAAAAAAQABAAA=';
const mark = (label: string) => ({ x: 262, y: 512, label, text: `${label} 설명` });
const shot: FaqShot<string> = {
  eyebrow: '처음',
  title: '홈 화면',
  cap: '설명',
  imgs: [
    { src: PICTURE, marks: ['하나', '둘', '셋'].map(mark) },
    { src: `${PICTURE}#2`, marks: ['넷', '다섯'].map(mark) },
  ],
};

test('the numbers on pictures run on, and each picture opens at its own size', () => {
  expect(faqShotMarkStarts(shot)).toEqual([0, 3]);
  const open = vi.fn();
  const figure = render(<FaqShotFigure shot={shot} onOpen={open} />, { wrapper: I18nProvider });
  fireEvent.click(screen.getAllByRole('button', { name: '홈 화면' })[1] as HTMLElement);
  expect(open).toHaveBeenCalledWith(1);
  const last = screen.getByText('5');
  expect([last.style.left, last.style.top]).toEqual(['50%', '50%']);
  figure.unmount();

  const [onIndex, onClose] = [vi.fn(), vi.fn()];
  const viewer = (index: number) => <FaqShotViewer {...{ shot, index, onIndex, onClose }} />;
  const { rerender } = render(viewer(0), { wrapper: I18nProvider });
  const isDisabled = (name: string) => (screen.getByRole('button', { name }) as HTMLButtonElement).disabled;
  for (let step = 0; step < 3; step++) press('확대');
  expect([isDisabled('확대'), isDisabled('축소')]).toEqual([true, false]);
  press('오른쪽 화면');
  expect(onIndex).toHaveBeenCalledWith(1);
  rerender(viewer(1));
  expect([isDisabled('확대'), isDisabled('축소')]).toEqual([false, true]);
  const back = new CustomEvent('halvenmoor:mobile-back', { cancelable: true, detail: { activeTab: 'help' } });
  window.dispatchEvent(back);
  expect([back.defaultPrevented, onClose.mock.calls.length]).toEqual([true, 1]);
});
