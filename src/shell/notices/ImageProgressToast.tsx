import './ImageProgressToast.css';
import { useEffect, useRef, useState } from 'react';
import { onAppEvent, useI18n } from '../../platform';
import { pickLocalized } from '../navigation/screenRegistry';
import { useRoomForQuestions } from './useRoomForQuestions';

const MOST_PERCENT = 95;
const HALFWAY_SECONDS = 45;

/** A guess that slows down, since the service tells nothing before the image is done. */
export const estimatedPercent = (seconds: number): number =>
  Math.min(MOST_PERCENT, Math.floor(MOST_PERCENT * (1 - Math.exp(-seconds / HALFWAY_SECONDS))));

/** Shows that images are being made, and for how long. */
export function ImageProgressToast() {
  const { locale } = useI18n();
  const [jobs, setJobs] = useState<ReadonlyMap<string, number>>(new Map());
  const [now, setNow] = useState(Date.now);
  const frame = useRef<HTMLDivElement>(null);
  useRoomForQuestions(frame);

  useEffect(
    () =>
      onAppEvent('halvenmoor-image-progress', ({ id, active }) => {
        if (!id) return;
        setNow(Date.now());
        setJobs((known) => {
          const jobs = new Map(known);
          if (active) jobs.set(id, Date.now());
          else jobs.delete(id);
          return jobs;
        });
      }),
    [],
  );

  const running = jobs.size > 0;
  useEffect(() => {
    if (!running) return;
    const clock = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(clock);
  }, [running]);
  if (!running) return null;

  const seconds = Math.max(0, Math.floor((now - Math.min(...jobs.values())) / 1000));
  const percent = estimatedPercent(seconds);
  const count = jobs.size > 1 ? ` (${jobs.size})` : '';
  return (
    <div ref={frame} className="hv-image-progress kv-progress" role="status" aria-live="polite">
      <div className="kv-progress__head">
        <b>{pickLocalized({ ko: '이미지 생성 중', en: 'Generating image' }, locale) + count}</b>
        <span className="hv-image-progress__percent">{percent}%</span>
      </div>
      <div className="kv-progress__track">
        <div className="kv-progress__fill" style={{ inlineSize: `${percent}%` }} />
      </div>
      <span className="hvi-hint">
        {pickLocalized(
          { ko: `예상 진행률 · 경과 ${seconds}초`, en: `Estimated progress · ${seconds}s elapsed` },
          locale,
        )}
      </span>
    </div>
  );
}
