import { Lightbulb } from 'lucide-react';
import { type AppLocale, getAppLocale } from '../language/appLocale';
import { classNames } from '../widgets/classNames';
import { screenKitText } from './screenKitText';

interface NextStepLineProps {
  text: string;
  locale?: AppLocale;
  label?: string;
  id?: string;
  className?: string;
}

/** One sentence on what to do next. */
export function NextStepLine({
  text,
  locale = getAppLocale(),
  label = screenKitText('next', locale),
  id,
  className,
}: NextStepLineProps) {
  return (
    <p className={classNames('hvi-next', className)} id={id}>
      <Lightbulb className="hvi-next__icon" size={16} aria-hidden />
      <span className="hvi-next__text" title={text}>
        <b>{label}:</b> {text}
      </span>
    </p>
  );
}
