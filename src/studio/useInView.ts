import { useEffect, useRef, useState } from 'react';

/** Whether an element is in sight, or nearly. */
export function useInView<Shown extends Element>() {
  const ref = useRef<Shown>(null);
  const [inView, setInView] = useState(typeof IntersectionObserver === 'undefined');
  useEffect(() => {
    if (!ref.current || typeof IntersectionObserver === 'undefined') return;
    const margins = { rootMargin: '120px', scrollMargin: '120px' };
    const observer = new IntersectionObserver((entries) => setInView(entries.at(-1)!.isIntersecting), margins);
    observer.observe(ref.current);
    return () => observer.disconnect();
  }, []);
  return [ref, inView] as const;
}
