import { cleanHtml } from '../../../platform';
import { formatLightMarkup } from '../exportEntry';

/** A paragraph of the AI, whose asterisks mean bold and italic. */
export const MarkedUpText = ({ text, className }: { text: string; className?: string }) => (
  // biome-ignore lint/security/noDangerouslySetInnerHtml: escaped, and cleaned besides
  <p className={className} dangerouslySetInnerHTML={{ __html: cleanHtml(formatLightMarkup(text)) }} />
);
