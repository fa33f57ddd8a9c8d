import { act, fireEvent, render, screen } from '@testing-library/react';
import { beforeEach, expect, test } from 'vitest';
import { getDeviceLabel } from '../runtime/deviceIdentity';
import { Button } from './Button';
import { DeviceNameField } from './DeviceNameField';
import { PasswordInput } from './PasswordInput';

beforeEach(() => localStorage.clear());

test('a password that was shown is hidden when its form is sent', async () => {
  render(
    <form aria-label="로그인" onSubmit={(event) => event.preventDefault()}>
      <PasswordInput aria-label="비밀번호" defaultValue="태초에" />
    </form>,
  );
  const kind = () => screen.getByLabelText('비밀번호').getAttribute('type');
  await act(async () => fireEvent.click(screen.getByRole('button', { name: '비밀번호 보기' })));
  expect(kind()).toBe('text');
  await act(async () => fireEvent.submit(screen.getByRole('form')));
  expect(kind()).toBe('password');
});

test('a device name that is being typed counts also when its window is closed', () => {
  const { unmount } = render(<DeviceNameField />);
  fireEvent.change(screen.getByLabelText('이 기기 이름'), { target: { value: '서재 PC' } });
  unmount();
  expect(getDeviceLabel()).toBe('서재 PC');
});

test('the device keeps the name that was typed, and gets its standard one back when the field is emptied', () => {
  render(<DeviceNameField />);
  const field = screen.getByLabelText<HTMLInputElement>('이 기기 이름');
  const standard = field.value;
  fireEvent.change(field, { target: { value: ' 서재 PC ' } });
  fireEvent.keyDown(field, { key: 'Enter', isComposing: true });
  expect(getDeviceLabel()).toBe(standard);
  fireEvent.keyDown(field, { key: 'Enter' });
  expect([getDeviceLabel(), field.value]).toEqual(['서재 PC', '서재 PC']);
  expect(screen.getByRole('status').textContent).toContain('기기 이름을 저장했습니다.');
  fireEvent.change(field, { target: { value: '' } });
  fireEvent.blur(field);
  expect(field.value).toBe(standard);
});

test('a button that was disabled while it worked has the focus again, unless the user has gone on', () => {
  const buttons = (isBusy: boolean) => (
    <>
      <Button disabled={isBusy}>저장</Button>
      <Button>닫기</Button>
    </>
  );
  const { rerender } = render(buttons(false));
  const [save, close] = screen.getAllByRole('button');
  for (const next of [undefined, close]) {
    save?.focus();
    rerender(buttons(true));
    // The browser takes the focus from what is disabled.
    save?.blur();
    next?.focus();
    rerender(buttons(false));
    expect(document.activeElement).toBe(next ?? save);
  }
});
