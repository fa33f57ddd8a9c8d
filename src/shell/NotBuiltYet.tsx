import { Hammer } from 'lucide-react';
import { useI18n } from '../platform';
import { findScreen, screenLabel } from './screenRegistry';

/** Stands for a view that no feature serves. */
export function NotBuiltYet({ view }: { view: string }) {
  const { locale } = useI18n();
  const screen = findScreen(view);
  return (
    <div className="app-tab-panel">
      <section className="hvi-empty">
        <Hammer className="hvi-empty__icon" size={28} strokeWidth={1.5} aria-hidden />
        {screen && <h1 className="hvi-empty__title">{screenLabel(screen, locale)}</h1>}
        <p className="hvi-empty__body">
          {locale === 'ko' ? '이 화면은 아직 만들고 있습니다.' : 'This screen is still being built.'}
        </p>
      </section>
    </div>
  );
}
