import { create } from 'zustand';
import type { PassageReference } from '../../scripture/references';
import type { SermonSide, SermonType } from '../documents';

export const DEFAULT_CATEGORIES = { management: '강해설교', analysis: '설교분석' } as const;

/** What the next sermon starts with. Opening one sets it from that sermon. */
interface Choices {
  passage: PassageReference | null;
  /** The user picked the passage while no sermon could take it. */
  isPassageWaiting: boolean;
  sermonType: SermonType;
  category: string;
  targetMinutes: number;
  aiTopic: string;
  /** What is shown of the open sermon: its manuscript, or its outline. */
  side: SermonSide;
  /** Fields were edited in the outline since the manuscript was last built from them. */
  isOutlineEdited: boolean;
}

export const useChoices = create<Choices>(() => ({
  passage: null,
  isPassageWaiting: false,
  sermonType: 'one-point',
  category: DEFAULT_CATEGORIES.management,
  targetMinutes: 30,
  aiTopic: '',
  side: 'manuscript',
  isOutlineEdited: false,
}));
