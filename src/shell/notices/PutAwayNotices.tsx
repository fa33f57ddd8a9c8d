import { TriangleAlert } from 'lucide-react';
import { putNoticeAway, useLastingNotices } from '../../platform';

/** Marks for the warnings that the user has put away while they still hold; a press shows the warning again. */
export function PutAwayNotices() {
  const notices = Object.entries(useLastingNotices()).filter(([, { isPutAway }]) => isPutAway);
  return notices.map(([name, { title }]) => (
    <button
      key={name}
      type="button"
      className="btn btn-ghost btn-icon hv-risk"
      aria-label={title}
      title={title}
      onClick={() => putNoticeAway(name, false)}
    >
      <TriangleAlert size={18} aria-hidden />
    </button>
  ));
}
