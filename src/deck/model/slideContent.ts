export interface SlideItem {
  label: string;
  text: string;
  icon?: string;
  /** The figure of a number layout, a divider's "2/3", or a point's "key", "verse" or "apply". */
  value?: string;
  /** The item in one word of at most 12 characters. */
  short?: string;
}

/** The cover's overview of the sermon. */
export interface SlideCover {
  lead: string;
  points: { word: string; title: string }[];
}

/** What a slide says. */
export interface SlideContent {
  heading: string;
  subheading?: string;
  items: SlideItem[];
  reference?: string;
  /** At most four phrases that stand out. */
  emphasis?: string[];
  /** How many points the sermon has, 1 to 6. */
  pointTotal?: number;
  cover?: SlideCover;
  notes: string;
}
