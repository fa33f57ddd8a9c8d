import { Hammer } from 'lucide-react';
import { useI18n } from '../platform';
import { findScreen, screenLabel } from './screenRegistry';

/** Says that a place of the app isn't there yet. */
export function StillBeingBuilt({ title }: { title?: string }) {
  const { locale } = useI18n();
  return (
    <section className="hvi-empty">
      <Hammer className="hvi-empty__icon" size={28} strokeWidth={1.5} aria-hidden />
      {title && <h1 className="hvi-empty__title">{title}</h1>}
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
      <StillBeingBuilt title={screen && screenLabel(screen, locale)} />
    </div>
  );
}
