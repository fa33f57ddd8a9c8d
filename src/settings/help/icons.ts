import {
  ClipboardCheck,
  Database,
  FileText,
  FolderOpen,
  Hand,
  Image,
  Languages,
  Layers,
  Library,
  type LucideIcon,
  MessagesSquare,
  NotebookPen,
  Search,
  ShieldCheck,
  Smartphone,
  Sparkles,
} from 'lucide-react';

export const INFO_CARD_ICONS = {
  notebook: NotebookPen,
  image: Image,
  folder: FolderOpen,
  database: Database,
  phone: Smartphone,
  layers: Layers,
  shield: ShieldCheck,
  hand: Hand,
} satisfies Record<string, LucideIcon>;

export const CORE_FEATURE_ICONS = {
  'file-text': FileText,
  'clipboard-check': ClipboardCheck,
  library: Library,
  messages: MessagesSquare,
  languages: Languages,
  search: Search,
  database: Database,
  sparkles: Sparkles,
} satisfies Record<string, LucideIcon>;

export type InfoCardIcon = keyof typeof INFO_CARD_ICONS;
export type CoreFeatureIcon = keyof typeof CORE_FEATURE_ICONS;
