export { readOriginalScript, type ScriptReading, type ScriptWord } from './scriptReading';
