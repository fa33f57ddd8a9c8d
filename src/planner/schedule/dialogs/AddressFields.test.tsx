import { fireEvent, render, screen, waitForElementToBeRemoved } from '@testing-library/react';
import { useState } from 'react';
import { expect, test, vi } from 'vitest';
import { I18nProvider } from '../../../platform/ui';
import { AddressFields } from './AddressFields';
import { initialEventForm } from './eventForm';

function Fields() {
  const [form, setForm] = useState(() => initialEventForm({ mode: 'create', date: '2026-12-27', scope: 'general' }));
  return <AddressFields form={form} change={(fields) => setForm({ ...form, ...fields })} />;
}

test('a list goes only after the press that took its focus, which would else miss the button below', async () => {
  vi.stubGlobal('fetch', async () => new Response('', { status: 503 }));
  render(<Fields />, { wrapper: I18nProvider });
  const [place, button] = [screen.getByLabelText('장소'), screen.getByRole('button', { name: '주소 검색' })];
  async function leaveList() {
    fireEvent.change(place, { target: { value: '명성교회' } });
    fireEvent.keyDown(place, { key: 'Enter' });
    const answer = await screen.findByText(/^주소 검색을 할 수 없습니다/);
    fireEvent.mouseDown(button);
    fireEvent.blur(place);
    expect(answer.isConnected).toBe(true);
    return answer;
  }
  const gone = waitForElementToBeRemoved(await leaveList());
  fireEvent.mouseUp(document.body);
  await gone;

  await leaveList();
  const scrollIntoView = vi.fn();
  Element.prototype.scrollIntoView = scrollIntoView;
  fireEvent.mouseUp(button);
  fireEvent.click(button);
  await new Promise((done) => setTimeout(done));
  screen.getByText(/^도로명이나 건물 이름을/);
  expect(scrollIntoView).toHaveBeenCalled();
});
