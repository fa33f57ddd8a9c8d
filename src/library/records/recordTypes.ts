import { BookA, BookOpen, ClipboardList, Compass, Image, MessageCircle, SearchCheck, Sparkles } from 'lucide-react';
import { libraryTexts } from '../../i18n';
import { pickTexts } from '../../platform';

/** In the order of the filters. `types` are the stored ones. */
export const RECORD_TYPE_VISUALS = {
  generatedImage: { types: ['generated_image'], icon: Image, tone: 'violet' },
  analyze: { types: ['bible_analyze', 'analyze'], icon: Sparkles, tone: 'amber' },
  dictionary: { types: ['dictionary'], icon: BookA, tone: 'ok' },
  dictionaryChat: { types: ['dictionary_chat'], icon: Compass, tone: 'teal' },
  bibleChat: { types: ['bible_chat'], icon: MessageCircle, tone: 'info' },
  sermonChat: { types: ['sermon_chat'], icon: ClipboardList, tone: 'indigo' },
  analysisChat: { types: ['analysis_chat'], icon: SearchCheck, tone: 'indigo' },
  study: { types: ['study'], icon: BookOpen, tone: 'ink-2' },
  default: { types: [], icon: MessageCircle, tone: 'ink-3' },
} as const;

export type RecordTypeKey = keyof typeof RECORD_TYPE_VISUALS;
export const RECORD_TYPE_KEYS = Object.keys(RECORD_TYPE_VISUALS) as RecordTypeKey[];

const KEYS = new Map<string, RecordTypeKey>(
  RECORD_TYPE_KEYS.flatMap((key) => RECORD_TYPE_VISUALS[key].types.map((type) => [type, key] as const)),
);

export const recordTypeKey = (type: string): RecordTypeKey => KEYS.get(type) ?? 'default';
export const recordTypeLabel = (type: string): string => pickTexts(libraryTexts).recordTypes[recordTypeKey(type)];

/** In a screen's own list, a press on one of these opens it there at once. */
export const WORKSPACE_RECORD_TYPES = ['bible_analyze', 'analyze', 'study', 'dictionary'];

/** Some screen takes these up again. */
export const CONTINUED_RECORD_TYPES = [...WORKSPACE_RECORD_TYPES, 'bible_chat', 'dictionary_chat'];
