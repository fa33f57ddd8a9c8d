// @vitest-environment node
import { expect, test } from 'vitest';
import {
  analysisModelLabel,
  describeBookAiModel,
  describeLibraryAiEngine,
  geminiModelLabel,
  lastModelLabelPart,
  providerLabel,
  taskModelLabel,
} from './modelNames';

test.each([
  ['models/gemini-3.7-flash-lite-001', 'Gemini 3.7 Flash-Lite'],
  ['gemini-3-pro', 'Gemini 3 Pro'],
  ['GEMINI-3.1-FLASH-image', 'Gemini 3.1 Flash'],
  ['Gemini 2 anything', 'Gemini 2 anything'],
  ['flash-lite', 'Gemini Flash'],
  ['qwen3:8b', 'qwen3:8b'],
  ['', ''],
])('shows the model %s as "%s"', (id, label) => expect(geminiModelLabel(id)).toBe(label));

test('names providers, also those that only the server knows', () => {
  expect(['', 'vllm', 'custom-x', 'constructor'].map((id) => providerLabel(id))).toEqual([
    'Ollama',
    'vLLM',
    'custom-x',
    'constructor',
  ]);
  expect(providerLabel('custom-x', [{ id: 'custom-x', label: 'Mine' }])).toBe('Mine');
});

test('names the engine of a task', () => {
  const label = (config: { provider?: string; chatModel?: string }) =>
    taskModelLabel({ config, defaultLabel: 'Standard', globalLogicEngine: 'models/gemini-x' });
  expect(label({ provider: 'default' })).toBe('Standard');
  expect(label({ provider: 'ollama' })).toBe('Ollama · qwen3:8b');
  expect(label({ provider: 'gemini' })).toBe('Gemini · gemini-x');
  expect(label({ provider: 'custom-x' })).toBe('custom-x');
  expect(lastModelLabelPart(label({ provider: 'gemini' }))).toBe('gemini-x');
});

test('names what made an analysis', () => {
  expect(analysisModelLabel({ analysis_ai_model_id: 'none' })).toBe('Fully local (no AI)');
  expect(analysisModelLabel({ analysis_ai_model_id: 'gemini-3-pro' })).toBe('Gemini 3 Pro');
  expect(analysisModelLabel({ analysis_ai_model_id: 'glm-4.7-flash' })).toBe('glm-4.7-flash');
  expect(analysisModelLabel({ analysis_ai_model_id: 'x', analysis_ai_model_label: ' My model ' })).toBe('My model');
  expect(analysisModelLabel(null)).toBe('');
});

test('the book library names its own engine, and the model at work on a book', () => {
  const label = describeLibraryAiEngine({ featureAiLibrary: { provider: 'default', chatModel: 'unused' } });
  expect(label).toBe('Ollama · qwen3:8b');
  expect(describeLibraryAiEngine({ featureAiLibrary: { provider: 'gemini' }, logicEngine: 'gemini-2.5-flash' })).toBe(
    'Gemini · Gemini 2.5 Flash',
  );
  const modelOf = (status: string) =>
    describeBookAiModel({ task: { status, engine: 'ai' }, configuredEngineLabel: label });
  expect([modelOf('processing'), modelOf('done')]).toEqual(['qwen3:8b', '']);
});
