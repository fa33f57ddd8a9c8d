import type { EditorState, Transaction } from 'prosemirror-state';
import { mergeTranscript, newTranscriptTail, normalizeSpeechTranscript } from '../../speech';

/** One press of the microphone. An interim piece stands in the text until the next one replaces it. */
export class DictationRun {
  private taken = '';
  private place: { end: number; pending: string } | null = null;

  /** Every change of the document passes here, so that typing elsewhere doesn't move the place. */
  follow(change: Transaction): void {
    if (this.place && !change.getMeta('dictation')) this.place.end = change.mapping.map(this.place.end, -1);
  }

  write(state: EditorState, heard: string, mode: 'interim' | 'final'): Transaction | null {
    const piece = normalizeSpeechTranscript(heard);
    if (!piece) return null;
    const tail = newTranscriptTail(this.taken, piece);
    const text = tail && this.taken ? ` ${tail}` : tail;
    const { end, pending } = this.place ?? { end: state.selection.from, pending: '' };
    const start = Math.max(0, end - pending.length);
    // What the user has changed of it is theirs.
    const from = state.doc.textBetween(start, end) === pending ? start : end;
    const change = state.tr.insertText(text, from, end).setMeta('dictation', true);
    if (mode === 'final') this.taken = mergeTranscript(this.taken, piece);
    this.place = { end: change.mapping.map(end), pending: mode === 'final' ? '' : text };
    return text === pending && from === start ? null : change;
  }
}
