import { useLayoutEffect } from 'react';
import { SeriesHelpPage } from './SeriesHelpPage';

/** The guide in a window of its own, which the desktop program opens. The page itself doesn't scroll, only the guide. */
export default function SeriesHelpWindow() {
  useLayoutEffect(() => {
    const styles = [document.documentElement.style, document.body.style];
    const before = styles.map(({ overflow, scrollbarGutter }) => ({ overflow, scrollbarGutter }));
    for (const style of styles) Object.assign(style, { overflow: 'hidden', scrollbarGutter: 'auto' });
    return () => styles.forEach((style, at) => void Object.assign(style, before[at]));
  }, []);
  return (
    <div className="hv-series-window">
      <SeriesHelpPage onClose={() => window.close()} />
    </div>
  );
}
