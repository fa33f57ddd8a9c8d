import { fireEvent, render, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { CodedError } from '../../platform';
import { I18nProvider } from '../../platform/ui';
import { AccountPasswordChangeSection } from './AccountPasswordChangeSection';
import { changeAccountPassword } from './passwordChange';

vi.mock('../../api', async (load) => ({ ...(await load<object>()), hasVellicordSession: () => true }));
vi.mock('./passwordChange', async (load) => ({ ...(await load<object>()), changeAccountPassword: vi.fn() }));

test('a password that was not changed looks like a failure', async () => {
  vi.mocked(changeAccountPassword)
    .mockRejectedValueOnce(new CodedError('CURRENT_PASSWORD_INVALID', ''))
    .mockResolvedValueOnce({ keyFileFollows: true });
  render(<AccountPasswordChangeSection />, { wrapper: I18nProvider });
  fireEvent.click(screen.getByText('계정 비밀번호 바꾸기'));
  await screen.findByLabelText('현재 비밀번호');
  const password = 'long enough by far';
  for (const [confirm, told, failed] of [
    ['another one', '두 새 비밀번호가 다릅니다.', true],
    [password, '현재 비밀번호가 맞지 않습니다.', true],
    [password, '비밀번호를 바꿨습니다.', false],
  ] as const) {
    const typed = { '현재 비밀번호': 'old', '새 비밀번호': password, '새 비밀번호 확인': confirm };
    for (const [label, value] of Object.entries(typed))
      fireEvent.change(screen.getByLabelText(label), { target: { value } });
    fireEvent.submit(document.querySelector('form') as Element);
    expect((await screen.findByText(told)).hasAttribute('data-failed')).toBe(failed);
  }
});
