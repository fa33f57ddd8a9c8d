// @vitest-environment node
import { stat } from 'node:fs/promises';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { lacks } from '../../scripts/testPrograms';
import { GoogleStandIn } from '../../tests/googleStandIn';
import { TestCloud } from '../testing';

test.skipIf(lacks('openssl'))('the service tells its Google client, and each refusal as what it is', async () => {
  const [cloud, google] = await Promise.all([TestCloud.start(), GoogleStandIn.start()]);
  onTestFinished(() => cloud.close().finally(() => google.close()));
  const { access_token: token } = await cloud.newAccount();
  const refresh = (as = token) =>
    cloud.call('POST backup/google/desktop-refresh', { token: as, body: { refresh_token: '1//gone' } });

  expect((await cloud.call('GET service')).answer).toMatchObject({ google_client_id: null });
  expect(await refresh()).toEqual({ status: 409, answer: 'GOOGLE_DRIVE_NOT_CONFIGURED' });
  await expect(google.nameClientIn(cloud.data, { token_uri: 'http://127.0.0.1/token' })).rejects.toThrow('Desktop app');

  await google.nameClientIn(cloud.data);
  expect((await stat(join(cloud.data, 'google-client.json'))).mode & 0o777).toBe(0o600);
  expect(JSON.stringify(await cloud.call('GET service'))).toMatch(/^(?!.*secret).*googleusercontent/);
  expect((await refresh('')).status).toBe(401);
  expect(await refresh()).toEqual({ status: 409, answer: 'GOOGLE_DRIVE_REFRESH_REVOKED' });
  const body = { code: 'spent', code_verifier: 'v', redirect_uri: 'http://127.0.0.1:5/oauth2callback' };
  expect(await cloud.call('POST backup/google/desktop-exchange', { token, body })).toEqual({
    status: 502,
    answer: 'GOOGLE_REFUSED',
  });

  await google.nameClientIn(cloud.data, { client_secret: 'wrong' });
  expect(await refresh()).toEqual({ status: 502, answer: 'GOOGLE_REFUSED' });
  google.close();
  expect(await refresh()).toEqual({ status: 502, answer: 'GOOGLE_UNREACHABLE' });
});
