import { act, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '../../api';
import { I18nProvider } from '../../platform/ui';
import AiSetupHost from './AiSetupHost';
import { AiSetupWizard } from './AiSetupWizard';

afterEach(() => void vi.unstubAllGlobals());

const button = (name: string) => screen.queryByRole('button', { name });

async function installAndDownload() {
  const stream = { close: vi.fn(), onmessage: (_: { data: string }) => {} };
  vi.stubGlobal('EventSource', new Proxy(class {}, { construct: () => stream }));
  const hardware = { cpuModel: 'Z1', cpuCount: 8, isCpuOnly: true };
  vi.spyOn(api, 'getAiSetupStatus').mockResolvedValue({
    data: { hardware, ollama: { installed: true, running: false } },
  });
  vi.spyOn(api, 'installOllama').mockResolvedValue({ data: { ok: true } });
  const done = { onClose: vi.fn(), onComplete: vi.fn() };
  render(<AiSetupWizard isOpen {...done} />, { wrapper: I18nProvider });
  await screen.findByText('Z1 (8 cores)');
  fireEvent.click(screen.getByRole('button', { name: 'Ollama 설치' }));
  await screen.findByText('다운로드 중…');
  return { ...done, stream, tell: (message: object) => act(() => stream.onmessage({ data: JSON.stringify(message) })) };
}

test('the setup can be finished only when all models have come', async () => {
  const { tell, stream, onComplete } = await installAndDownload();
  tell({ type: 'progress', model: 'chat', status: 'ok', percent: 100, done: true });
  expect([screen.getByRole('progressbar').getAttribute('aria-valuenow'), button('다음')]).toEqual(['100', null]);
  tell({ type: 'done', ok: true });
  expect(stream.close).toHaveBeenCalled();
  vi.spyOn(api, 'completeAiSetup').mockResolvedValue({ data: {} });
  fireEvent.click(screen.getByRole('button', { name: '설정 완료' }));
  await vi.waitFor(() => expect(onComplete).toHaveBeenCalled());
});

test('a download that fails after the first model says so, and lets the user go on', async () => {
  const { tell } = await installAndDownload();
  tell({ type: 'progress', done: true });
  tell({ type: 'done', ok: false });
  expect(screen.getByRole('alert').textContent).toBe('모델 다운로드에 실패했습니다.');
  expect(button('다음')).not.toBeNull();
});

test.each([
  ['is offered until it is finished', undefined, 1],
  ['is never offered again', true, 0],
])('the setup %s', async (_, aiSetupWizardCompleted, dialogs) => {
  vi.spyOn(api, 'getAiSetupStatus').mockRejectedValue(new Error('no backend'));
  const asked = vi.spyOn(api, 'getSettings').mockResolvedValue({ data: { aiSetupWizardCompleted } });
  render(<AiSetupHost />, { wrapper: I18nProvider });
  await vi.waitFor(() => expect(asked).toHaveBeenCalled());
  await act(async () => {});
  expect(screen.queryAllByRole('dialog')).toHaveLength(dialogs);
});
