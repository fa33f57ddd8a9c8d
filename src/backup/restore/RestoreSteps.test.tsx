import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useStore } from 'zustand';
import { I18nProvider } from '../../platform/ui';
import { summarizeContent } from '../archive/summary';
import { recordBackupLedger } from './ledger';
import { ConfirmStep, KeyStep, ListStep } from './RestoreSteps';
import { createRestoreFlow } from './restoreFlow';
import { restoreEntries } from './restoreList';

vi.mock('../keys/keyWrapStore', async (load) => ({
  ...(await load<object>()),
  openKeyWrapStore: () => ({ unlock: () => new Promise(() => {}) }),
}));

const SERMON = { sermons: { sermons: [{ id: 's' }], analysis_sermons: [] }, 'idea-bank': { items: [] } };
const summaryOf = (local: Record<string, string>) =>
  summarizeContent({ sqlite: SERMON, stores: {}, bibleEdits: [], local, books: 0 });

test('the list tells a backup that holds more than the same sermons from one that does not', () => {
  const names = ['20260103T090000Z-0a1b2c3d', '20260102T090000Z-0a1b2c3d'].map((id) => `halvenmoor-auto-${id}.hvbak`);
  const [laptop = '', study = ''] = names;
  recordBackupLedger({ name: laptop, summary: summaryOf({}), own: false, deviceLabel: 'PC' });
  const deck = { 'halvenmoor.pptStudio.slides.v3:s': '{}' };
  recordBackupLedger({ name: study, summary: summaryOf(deck), own: false, deviceLabel: 'PC' });
  const entries = restoreEntries(names.map((name) => ({ id: name, name })));
  const state = { step: 'list', place: 'nas', entries } as Parameters<typeof ListStep>[0]['state'];
  render(<ListStep flow={{} as never} state={state} />, { wrapper: I18nProvider });
  const shown = screen.getAllByTitle(/hvbak/).map((entry) => entry.textContent?.replace(/.*:\d\d · /, ''));
  expect(shown).toEqual(['설교 1편 · PC', '설교 1편 · 그 밖의 자료 1개 · PC']);
});

test('a backup by hand from another computer stands under the day that the server tells', () => {
  const manual = (digit: string) => `halvenmoor-backup-${digit.repeat(8)}-0000-4000-8000-000000000000.hvbak`;
  const auto = 'halvenmoor-auto-20260102T090000Z-0a1b2c3d.hvbak';
  const listed = [
    { id: manual('1'), name: manual('1') },
    { id: auto, name: auto },
    { id: manual('2'), name: manual('2'), storedAt: Date.UTC(2026, 0, 3) },
  ];
  // The list is made again whenever something new is known of a backup.
  expect(restoreEntries(restoreEntries(listed)).map(({ name }) => name)).toEqual([manual('2'), auto, manual('1')]);
});

test.each([false, true])(
  'an empty backup warns of a loss only where there is data (empty device: %s)',
  (deviceIsEmpty) => {
    const peek = {
      summary: summarizeContent({ sqlite: {}, stores: {}, bibleEdits: [], local: {}, books: 0 }),
      leftOut: {},
    };
    const state = { step: 'confirm', target: {}, peek, legacy: null, deviceIsEmpty } as never;
    render(<ConfirmStep flow={{} as never} state={state} onExportFile={() => {}} />, { wrapper: I18nProvider });
    expect(screen.queryAllByText(/자료가 지워집니다/)).toHaveLength(deviceIsEmpty ? 0 : 1);
    expect(screen.getByRole('button', { name: '이 백업 불러오기' }).matches(':disabled')).toBe(!deviceIsEmpty);
  },
);

const flow = createRestoreFlow(() => '');
function ShownKeyStep() {
  const state = useStore(flow.store);
  return state.step === 'key' && <KeyStep flow={flow} state={state} />;
}

test('whoever has forgotten the password may type the key while the password is still being tried', () => {
  const target = { file: new File([], 'a.hvbak'), key: null };
  flow.show({ step: 'key', target, isTypedWrong: false, wrongTries: 0 });
  render(<ShownKeyStep />, { wrapper: I18nProvider });
  const type = (label: string, value: string) =>
    fireEvent.change(screen.getByLabelText(label, { selector: 'input' }), { target: { value } });
  const open = () => screen.getByRole('button', { name: '열기' });
  type('비밀번호 또는 복구 키', 'a password');
  fireEvent.click(open());
  expect(screen.getByText('확인하고 있습니다…')).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: '비밀번호를 잊었습니다' }));
  type('복구 키 (64자리)', 'a'.repeat(64));
  expect(open().matches(':disabled')).toBe(false);
});
