import { CircleAlert, Clock, Gauge, KeyRound, WifiOff } from 'lucide-react';
import { useState } from 'react';
import { aiErrorsTexts } from '../../i18n';
import { type IconComponent, useTexts } from '../../platform';
import { Button, Dialog } from '../../platform/ui';
import type { AiErrorGuide, AnalysisErrorKind } from './errorGuide';

const ICONS: Partial<Record<AnalysisErrorKind, [IconComponent, color: string]>> = {
  server_busy: [Clock, 'amber'],
  timeout: [Clock, 'amber'],
  rate_limit: [Gauge, 'warn'],
  quota: [Gauge, 'warn'],
  api_key_missing: [KeyRound, 'violet'],
  api_key_invalid: [KeyRound, 'violet'],
  network: [WifiOff, 'info'],
};

export function AiErrorGuideDialog({ guide, onClose }: { guide: AiErrorGuide | null; onClose(): void }) {
  const t = useTexts(aiErrorsTexts);
  const [detailed, setDetailed] = useState<AiErrorGuide | null>(null);
  if (!guide) return null;
  const [Icon, color] = ICONS[guide.code] ?? [CircleAlert, 'bad'];
  const isDetailed = detailed === guide;
  const title = (
    <span className="flex items-center gap-2">
      <span style={{ color: `var(--hv-${color})` }} aria-hidden>
        <Icon size={20} />
      </span>
      {guide.title}
    </span>
  );
  return (
    <Dialog
      title={title}
      onClose={onClose}
      actions={
        <Button data-autofocus onClick={onClose}>
          {t.close}
        </Button>
      }
    >
      <div className="grid gap-3 justify-items-start">
        <p className="whitespace-pre-line">{guide.body}</p>
        {guide.contextNote && <p className="hvi-hint">{guide.contextNote}</p>}
        {guide.technicalDetail && (
          <Button
            variant="ghost"
            size="sm"
            aria-expanded={isDetailed}
            onClick={() => setDetailed(isDetailed ? null : guide)}
          >
            {isDetailed ? t.hideTechnical : t.showTechnical}
          </Button>
        )}
        {isDetailed && (
          <pre className="max-h-48 overflow-auto whitespace-pre-wrap break-all text-xs">{guide.technicalDetail}</pre>
        )}
      </div>
    </Dialog>
  );
}
