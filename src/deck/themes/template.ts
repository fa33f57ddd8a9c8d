import type { TextureStrength } from '../model/slideScene';
import type { LayoutId } from '../model/slideSpec';
import type { Palette, TemplateColors, ThemeVariant } from './palettes';

export type TemplateGroup = 'signature' | 'basic' | 'season' | 'creative';
export type StyleFamily = 'editorial' | 'minimal' | 'pastel' | 'poster' | 'typeset' | 'journey' | 'magazine';
// biome-ignore format: reads as a list
export type SymbolName =
  | 'blocks' | 'arch' | 'lens' | 'dot' | 'horizon' | 'poster' | 'balloons' | 'notebook'
  | 'orbit' | 'wash' | 'star' | 'tomb' | 'cross' | 'flame' | 'wheat' | 'emblem';
export type MotifName =
  | 'none'
  | 'topRule'
  | 'sideBar'
  | 'frame'
  | 'margin'
  | 'grid'
  | 'stars'
  | 'wash'
  | 'dots'
  | 'circles'
  | 'wave'
  | 'flames';
export type AccentShape = 'corner' | 'band' | 'arc';

export interface LocalText {
  ko: string;
  en: string;
}

export interface TemplateDecor {
  container: 'box' | 'rule' | 'none';
  /** "bleed": the cover and the closing prayer stand on the deep colour. */
  titleStyle: 'bleed' | 'center';
  cardStyle: 'tint' | 'paper';
}

export interface CardGlass {
  fillAlpha: number;
  borderColor: string;
  borderAlpha: number;
  borderWidth: number;
  sheenColor: string;
  sheenAlpha: number;
  glow?: { colors: [string, string]; alphas: [number, number] };
}

export interface TemplateStyle {
  family: StyleFamily;
  /** The large ornament of covers and dividers. */
  symbol?: SymbolName;
  emblem?: { icon: string; frame: 'halo' | 'window' | 'seal' };
  /** A small icon in the top right corner. */
  markIcon?: string;
  motif?: MotifName;
  accentShape?: AccentShape;
  checkShape?: 'roundRect' | 'rect' | 'ellipse';
  numberShape?: 'circle' | 'square';
  cardRadius?: number;
  headingFace?: 'Batang';
  marginX?: number;
  elevation?: 'flat';
  cardGlass?: CardGlass;
  tune?: { verse?: 'paper'; prayer?: 'large'; symbolDensity?: 'sparse' };
  texture?: { kind: 'hanji'; strength: TextureStrength };
  preferredLayouts?: LayoutId[];
}

export interface DeckTemplate {
  id: string;
  group: TemplateGroup;
  /** The only variant it has. */
  fixedTheme?: ThemeVariant;
  name: LocalText;
  topic: LocalText;
  description: LocalText;
  decor: TemplateDecor;
  style: TemplateStyle;
  masterName(variant: ThemeVariant): string;
  colors(variant: ThemeVariant): TemplateColors;
}

type WrittenTemplate = Pick<DeckTemplate, 'id' | 'name' | 'topic' | 'description' | 'decor' | 'style'> & {
  palette: Palette;
};

export const templatesOf = (group: TemplateGroup, written: WrittenTemplate[]): DeckTemplate[] =>
  written.map(({ palette, ...template }) => ({
    ...template,
    group,
    fixedTheme: palette.fixed,
    masterName: (variant) => `HV_${template.id}_${palette.fixed ?? variant}`.toUpperCase(),
    colors: (variant) => (variant === 'dark' ? palette.dark : palette.light),
  }));
