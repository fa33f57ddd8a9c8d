import { TriangleAlert } from 'lucide-react';
import { putNoticeAway, useLastingNotices } from '../../platform';

/** Marks for the notices that still hold and were put away; a press shows the notice again. */
export function PutAwayNotices() {
  const notices = Object.entries(useLastingNotices()).filter(([, { isPutAway }]) => isPutAway);
  return notices.map(([name, { title, message }]) => (
    <button
      key={name}
      type="button"
      className="btn btn-ghost btn-icon hv-risk"
      title={title || message}
      onClick={() => putNoticeAway(name, false)}
    >
      <TriangleAlert size={18} aria-hidden />
    </button>
  ));
}
