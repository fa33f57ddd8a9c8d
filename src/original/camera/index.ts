export { pickPhoto, readOriginalScript, type ScriptReading, type ScriptWord } from './scriptReading';
