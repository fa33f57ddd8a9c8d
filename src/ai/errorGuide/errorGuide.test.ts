import { expect, test } from 'vitest';
import { aiErrorsTexts } from '../../i18n';
import { CodedError } from '../../platform';
import { classifyAiError, describeAiError } from '.';

test.each([
  [{ status: 499 }, 'cancelled'],
  ['[429] not found', 'rate_limit'],
  [{ status: 404, message: 'timeout' }, 'model_not_found'],
  [new Error('Failed to fetch'), 'network'],
  ['GoogleGenerativeAI: error fetching', 'generic'],
  ['quota reached', 'quota'],
  ['JSON 파싱 실패', 'json_parse'],
  [new CodedError('AI_PROVIDER_UNAVAILABLE', 'unavailable'), 'generic'],
  [null, 'generic'],
])('%j is %s', (failure, kind) => expect(classifyAiError(failure)).toBe(kind));

test.each([
  ['AI_PROVIDER_STATUS_403', 'api_key_invalid'],
  ['AI_MODEL_UNAVAILABLE', 'model_not_found'],
  ['AI_PROVIDER_RATE_LIMITED', 'rate_limit'],
  ['AI_CONTEXT_TOO_LONG', 'generic'],
])('the code %s is %s, and its own words are shown', (code, kind) =>
  expect(describeAiError(new CodedError(code, 'Try a shorter text.'), aiErrorsTexts('en'))).toMatchObject({
    code: kind,
    body: 'Try a shorter text.',
  }),
);

test('an error of our service has the kind of its code and its own words', () => {
  const guide = describeAiError(new CodedError('AI_PROVIDER_AUTH_FAILED', 'The key was refused.'), aiErrorsTexts('en'));
  expect(guide).toMatchObject({ code: 'api_key_invalid', body: 'The key was refused.' });
});
