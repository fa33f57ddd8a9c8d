import type { SkippedImportFile } from './droppedFiles';

export type ImportTile = 'folder' | 'files';

export interface ImportTileSelection {
  source: ImportTile | 'drop';
  rootLabel: string | null;
  accepted: File[];
  skipped: SkippedImportFile[];
}

interface PickerState {
  phase: 'idle' | 'dragOver' | 'scanning' | 'selected' | 'importing' | 'done' | 'error';
  overTile: ImportTile | null;
  selection: ImportTileSelection | null;
  /** "noAccepted" stands for a fixed text. */
  message: string | null;
}

type PickerAction =
  | { type: 'dragEnter'; tile: ImportTile }
  | { type: 'picked'; selection: ImportTileSelection }
  | { type: 'importError'; message: string }
  | { type: 'dragLeave' | 'scanStart' | 'importStart' | 'importDone' | 'clear' };

export const IDLE_PICKER: PickerState = { phase: 'idle', overTile: null, selection: null, message: null };

export function pickerReducer(state: PickerState, action: PickerAction): PickerState {
  if (action.type === 'importError') return { ...IDLE_PICKER, phase: 'error', message: action.message };
  if (state.phase === 'importing') return action.type === 'importDone' ? { ...state, phase: 'done' } : state;
  switch (action.type) {
    case 'dragEnter':
      return { ...state, phase: 'dragOver', overTile: action.tile };
    case 'dragLeave':
      return state.phase === 'dragOver'
        ? { ...state, phase: state.selection ? 'selected' : 'idle', overTile: null }
        : state;
    case 'scanStart':
      return { ...IDLE_PICKER, phase: 'scanning', selection: state.selection };
    case 'importStart':
      return { ...IDLE_PICKER, phase: 'importing', selection: state.selection };
    case 'picked':
      return action.selection.accepted.length
        ? { ...IDLE_PICKER, phase: 'selected', selection: action.selection }
        : { ...IDLE_PICKER, phase: 'error', message: 'noAccepted' };
    case 'clear':
      return IDLE_PICKER;
    default:
      return state;
  }
}
