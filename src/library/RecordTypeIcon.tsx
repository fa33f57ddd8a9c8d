import { RECORD_TYPE_VISUALS, type RecordTypeKey } from './records/recordTypes';

export function RecordTypeIcon({ of, size = 16 }: { of: RecordTypeKey; size?: number }) {
  const { icon: Icon, tone } = RECORD_TYPE_VISUALS[of];
  return <Icon size={size} className="flex-none" style={{ color: `var(--hv-${tone})` }} aria-hidden />;
}
