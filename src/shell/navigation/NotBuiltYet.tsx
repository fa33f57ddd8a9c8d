import { Hammer } from 'lucide-react';
import { useI18n } from '../../platform';
import { findScreen, screenDescription, screenLabel } from './screenRegistry';

/** NOT_AVAILABLE_YET: says that a place of the app isn't there yet, and what it will be for. */
export function StillBeingBuilt({ title, purpose }: { title?: string; purpose?: string }) {
  const { locale } = useI18n();
  return (
    <section className="hvi-empty">
      <Hammer className="hvi-empty__icon" size={28} strokeWidth={1.5} aria-hidden />
      {title && <h1 className="hvi-empty__title">{title}</h1>}
      {purpose && <p>{purpose}</p>}
      <p className="hvi-empty__body">
        {locale === 'ko' ? '이 화면은 아직 만들고 있습니다.' : 'This screen is still being built.'}
      </p>
    </section>
  );
}

/** Stands for a view that no feature serves. */
export function NotBuiltYet({ view }: { view: string }) {
  const { locale } = useI18n();
  const screen = findScreen(view);
  return (
    <div className="app-tab-panel">
      <StillBeingBuilt title={screen && screenLabel(screen, locale)} purpose={screenDescription(view, locale)} />
    </div>
  );
}
