import type { ReactNode, Ref } from 'react';
import { formatDay } from '../days';
import { useI18n } from '../language';
import { useSpecialDays } from './specialDays';

/** What the chosen day holds. */
export function DayCard({ ref, day, children }: { ref: Ref<HTMLElement>; day: string; children: ReactNode }) {
  const { locale } = useI18n();
  const specialDays = useSpecialDays(day).get(day) ?? [];
  return (
    <section ref={ref} className="hv-card hv-agenda">
      <h2>
        {formatDay(day, locale, { year: 'numeric', month: 'long', day: 'numeric', weekday: 'short' })}{' '}
        <small>{specialDays.map(({ label }) => label).join(', ')}</small>
      </h2>
      {children}
    </section>
  );
}
