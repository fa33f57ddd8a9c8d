import { expect, test, vi } from 'vitest';
import { api } from '../../api';
import * as platform from '../../platform';
import { newInstallation } from '../../storage/testing';
import '../feature';
import { onThisDevice } from '../../platform/testing';
import { createNewSermonRecord, storeNewSermon } from '../open/lifeCycle';
import { readBigIdeaProject } from '../open/methodFields';
import { presentSermon } from '../open/openSermon';
import { evaluateSermon } from './evaluation';

onThisDevice();

test('a score that broke off replaces none that is whole', async () => {
  await newInstallation();
  const alert = vi.spyOn(platform, 'showAlertDialog').mockResolvedValue();
  const events = { ostrel_project: { pericope: '요한복음 3:16' } };
  await storeNewSermon('management', { ...createNewSermonRecord(), title: '사랑', content: '<p>아멘</p>', events });
  const scored = vi.spyOn(api, 'evaluateOstrelSermon');
  const totalAfter = async (evaluation: object) => {
    scored.mockResolvedValue({ data: { evaluation } });
    await evaluateSermon('ostrel', 'management');
    return readBigIdeaProject(presentSermon() ?? {})?.evaluation?.total;
  };
  expect(await totalAfter({ total: 40, is_partial: true })).toBe(40);
  expect(await totalAfter({ total: 80 })).toBe(80);
  expect(await totalAfter({ total: 76, is_partial: true })).toBe(80);
  expect(alert).toHaveBeenCalledOnce();
  expect(await totalAfter({ total: 85 })).toBe(85);
});
