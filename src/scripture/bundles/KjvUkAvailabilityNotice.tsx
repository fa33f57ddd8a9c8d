import { TriangleAlert } from 'lucide-react';
import { isKjvRestrictedRegion, KJV_UK_RIGHTS_NOTICE } from './bibleSourceNotices';

/** Under Crown rights, and so in English only. */
export const KjvUkAvailabilityNotice = () =>
  isKjvRestrictedRegion() && (
    <div className="hvi-note" role="status" lang="en">
      <TriangleAlert size={16} aria-hidden />
      <div>
        <b>United Kingdom — KJV availability</b>
        <p>{KJV_UK_RIGHTS_NOTICE}</p>
      </div>
    </div>
  );
