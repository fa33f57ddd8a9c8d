import { BASIC } from './basic';
import { CREATIVE, FAMILY_ORIGINALS } from './creative';
import { DARK } from './dark';
import { HANJI } from './hanji';
import type { TemplateColors, ThemeVariant } from './palettes';
import { GREAT_FEASTS, SPECIAL_SUNDAYS } from './season';
import { SIGNATURE } from './signature';
import type { DeckTemplate, TemplateGroup } from './template';

const TEMPLATES = [
  ...BASIC,
  ...GREAT_FEASTS,
  ...FAMILY_ORIGINALS,
  ...SIGNATURE,
  ...SPECIAL_SUNDAYS,
  ...CREATIVE,
  ...HANJI,
  ...DARK,
];

/** Has no prototype, so that a stored id such as "constructor" is unknown like any other. */
export const SLIDE_TEMPLATES: Readonly<Record<string, DeckTemplate>> = Object.assign(
  Object.create(null),
  Object.fromEntries(TEMPLATES.map((template) => [template.id, template])),
);

export const TEMPLATE_IDS: readonly string[] = TEMPLATES.map(({ id }) => id);

const idsOf = (group: TemplateGroup) => TEMPLATES.filter((template) => template.group === group).map(({ id }) => id);
export const TEMPLATE_GROUPS: Record<TemplateGroup, readonly string[]> = {
  signature: idsOf('signature'),
  basic: idsOf('basic'),
  season: idsOf('season'),
  creative: idsOf('creative'),
};

export const templateOrClassic = (id: string): DeckTemplate => SLIDE_TEMPLATES[id] ?? SLIDE_TEMPLATES.classic!;

export const effectiveTemplateTheme = (id: string, variant: ThemeVariant): ThemeVariant =>
  SLIDE_TEMPLATES[id]?.fixedTheme ?? variant;

export const templateColors = (id: string, variant: ThemeVariant): TemplateColors =>
  templateOrClassic(id).colors(variant);

export const templateMasterName = (id: string, variant: ThemeVariant): string =>
  templateOrClassic(id).masterName(variant);
