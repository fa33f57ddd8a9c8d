// @vitest-environment node
import { expect, test } from 'vitest';
import { filterAvailableAiEngines, resolveAiProvider } from './buildSwitches';

test('an engine that this build lacks gives way to one that it has', () => {
  expect([' OLLAMA ', '', null, 'openai'].map(resolveAiProvider)).toEqual(['gemini', 'gemini', 'gemini', 'openai']);
  const engines = [
    { id: 'ollama', kind: 'cloud' },
    { id: 'vllm', kind: 'local' },
    { id: 'gemini', kind: 'cloud' },
  ];
  expect(filterAvailableAiEngines(engines).map(({ id }) => id)).toEqual(['ollama', 'gemini']);
});
