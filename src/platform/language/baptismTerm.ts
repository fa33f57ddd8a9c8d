import { announce } from '../events';
import { isPlainObject } from '../values';

/** Korean churches name baptism by one of two words: "세례" (paedo) or "침례", by immersion (credo). */
export type BaptismView = 'paedo' | 'credo';

const BAPTISM_VIEW_KEY = 'olvex_baptism_view';

export function getBaptismView(): BaptismView {
  try {
    const settings: unknown = JSON.parse(localStorage.getItem('halvenmoor.app_settings.v1') ?? '{}');
    const term = isPlainObject(settings) ? settings.baptismTerm : null;
    if (term === '침례') return 'credo';
    if (term === '세례') return 'paedo';
    return localStorage.getItem(BAPTISM_VIEW_KEY) === 'credo' ? 'credo' : 'paedo';
  } catch {
    return 'paedo';
  }
}

/** Throws when the settings store refuses it; then no screen is told to rewrite its texts. */
export function setBaptismView(view: BaptismView): void {
  localStorage.setItem(BAPTISM_VIEW_KEY, view);
  announce('baptism-view-changed', view);
}

const BOTH_WORDS = /세례\s*\(\s*침례\s*\)|침례\s*\(\s*세례\s*\)/g;

/** Rewrites a text to the user's word. */
export function applyBaptismTerm(text: string | null | undefined, view = getBaptismView()): string {
  if (!text) return '';
  return view === 'credo'
    ? text.replace(BOTH_WORDS, '침례').replace(/洗禮|세\s*례/g, '침례')
    : text.replace(BOTH_WORDS, '세례');
}

/** A search finds a text whichever word it uses. */
export function baptismSearchVariants(query: string, view = getBaptismView()): string[] {
  const text = query.trim();
  if (!text) return [];
  const other = view === 'credo' ? text.replaceAll('침례', '세례') : text.replaceAll('세례', '침례');
  return other === text ? [text] : [text, other];
}
