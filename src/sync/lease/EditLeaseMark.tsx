import './editLease.css';
import { editLeaseTexts } from '../../i18n';
import { useTexts } from '../../platform';
import { type SyncPhase, useSyncStatus } from '../engine';
import { useEditLeaseState } from './useEditLease';

const MARKED: Partial<Record<SyncPhase, 'synced' | 'uploading' | 'pending' | 'offline'>> = {
  idle: 'synced',
  uploading: 'uploading',
  pending: 'pending',
  // Nothing is sent before the version that waits is applied.
  'apply-ready': 'pending',
  offline: 'offline',
};

/** A small sign that this is the editing device, and whether the others have its changes. */
export default function EditLeaseMark() {
  const t = useTexts(editLeaseTexts);
  const { status } = useEditLeaseState();
  const mark = MARKED[useSyncStatus().phase];
  if (status !== 'mine') return null;
  const withMark = (text: string) => (mark ? `${text} · ${t.mineMarkSync[mark]}` : text);
  return (
    <span className="hv-lease-mark" role="img" title={withMark(t.bannerMine)} aria-label={withMark(t.bannerMine)}>
      {withMark(t.bannerMineShort)}
    </span>
  );
}
