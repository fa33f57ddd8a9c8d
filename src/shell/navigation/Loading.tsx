import { useI18n } from '../../platform';

/** Stands for a screen whose code is on its way; the styles let it appear only when that takes a while. */
export function Loading() {
  const { t } = useI18n();
  return (
    <div className="hv-loading" role="status">
      <span className="hvi-spinner" aria-hidden />
      {t.common.loading}
    </div>
  );
}
