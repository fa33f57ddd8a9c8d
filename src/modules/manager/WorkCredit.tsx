import { useEffect, useState } from 'react';
import { useI18n } from '../../platform';
import { creditOfWork } from '../workCredit';

interface WorkCreditProps {
  code: string;
  /** Of the work, where several stand together. */
  name?: string;
}

/** Names the makers of a work that must be credited, and is nothing for any other. */
export function WorkCredit({ code, name }: WorkCreditProps) {
  const { locale } = useI18n();
  const [credit, setCredit] = useState('');
  useEffect(() => {
    let isWanted = true;
    creditOfWork(code, locale).then(
      (found) => isWanted && setCredit(found),
      (error) => console.warn(`[modules] The credit of "${code}" could not be read`, error),
    );
    return () => {
      isWanted = false;
    };
  }, [code, locale]);
  return credit && <p className="hvi-hint hv-credit">{name ? `${name} · ${credit}` : credit}</p>;
}
