import { beforeEach, expect, test, vi } from 'vitest';
import {
  abortAllImageJobs,
  cancelResearchRequests,
  cancelRunningImageJobs,
  findImageJob,
  type ImageJob,
  putImageJob,
  subscribeImageJobs,
  subscribeResearchRequests,
  trackResearchRequest,
} from './runningWork';

beforeEach(abortAllImageJobs);

const job = (id: string, status: ImageJob['status']): ImageJob => ({
  id,
  key: `verse-${id}`,
  status,
  imageUrl: '',
  error: '',
  startedAt: 1,
  updatedAt: 1,
  prompt: 'a lamb',
  controller: new AbortController(),
});

test('cancels the requests that still run and tells the screens once', () => {
  const [running, ended] = [new AbortController(), new AbortController()];
  trackResearchRequest(running);
  trackResearchRequest(ended)();
  const heard = vi.fn();
  const stop = subscribeResearchRequests(heard);
  cancelResearchRequests();
  expect([running.signal.aborted, ended.signal.aborted]).toEqual([true, false]);
  cancelResearchRequests();
  expect(heard).toHaveBeenCalledTimes(2);
  stop();
});

test('cancels the images that are being made; the exit then drops all without a word', () => {
  const jobs = [job('1', 'running'), job('2', 'running'), job('3', 'done')];
  jobs.forEach(putImageJob);
  const heard = vi.fn();
  const stop = subscribeImageJobs(heard);
  expect(cancelRunningImageJobs()).toBe(2);
  expect(jobs.map((each) => each.controller.signal.aborted)).toEqual([true, true, false]);
  expect(heard).toHaveBeenCalledTimes(2);
  expect(heard.mock.lastCall?.[0]).toMatchObject({
    id: '2',
    status: 'cancelled',
    error: '이미지 생성이 취소되었습니다.',
  });
  expect(heard.mock.lastCall?.[0]).not.toHaveProperty('prompt');
  expect(findImageJob('verse-3')).toBe(jobs[2]);
  abortAllImageJobs();
  expect(findImageJob('verse-3')).toBeUndefined();
  expect(heard).toHaveBeenCalledTimes(2);
  stop();
});
