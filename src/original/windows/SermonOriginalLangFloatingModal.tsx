import type { WindowShape } from '../../platform/panels';
import { KvTaggedOriginalBridge } from '../KvTaggedOriginalBridge';
import type { TaggedLanguage } from '../tagged/taggedBibleService';
import { FloatingWindow } from './FloatingWindow';

const SHAPE: WindowShape = {
  storageKey: 'halvenmoor.sermonOriginalLang.window',
  minWidth: 420,
  minHeight: 480,
  width: 560,
  height: 720,
  place: () => ({ x: Math.max(24, innerWidth - 600), y: Math.max(72, Math.round(innerHeight * 0.08)) }),
};
const SOURCES = { he: 'WLC · Hebrew OT', gr: 'SBLGNT · Greek NT' };

interface SermonOriginalLangProps {
  open: boolean;
  onClose(): void;
  reference: string;
  lang: TaggedLanguage;
  title: string;
  subtitle?: string;
}

/** The sermon's passage in Hebrew or Greek, beside the editor. */
export function SermonOriginalLangFloatingModal({
  open,
  onClose,
  reference,
  lang,
  title,
  subtitle,
}: SermonOriginalLangProps) {
  if (!open) return null;
  const source = [subtitle || SOURCES[lang], reference].filter(Boolean).join(' · ');
  return (
    <FloatingWindow shape={SHAPE} title={title} subtitle={source} pin="locks-place" onClose={onClose}>
      <div className="floating-window__scroll">
        <KvTaggedOriginalBridge reference={reference} lang={lang} fontSize={18} />
      </div>
    </FloatingWindow>
  );
}
