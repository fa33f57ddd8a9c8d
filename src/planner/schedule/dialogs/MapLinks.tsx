import { MapPin } from 'lucide-react';
import { scheduleDialogTexts } from '../../../i18n';
import { getCommandHostInvoke, inBackground, loadPhonePlugin, openExternalUrl, useTexts } from '../../../platform';
import { Button } from '../../../platform/ui';

const MAPS = { naver: 'https://map.naver.com/p/search/', google: 'https://www.google.com/maps/search/?api=1&query=' };

async function openMapUrl(url: string): Promise<void> {
  const worked = (opening?: Promise<unknown>) =>
    opening?.then(
      () => true,
      () => false,
    );
  if (await worked(getCommandHostInvoke()?.('open_map_url', { url }))) return;
  if (await worked(loadPhonePlugin('InstallApk')?.openUrl({ url }))) return;
  await openExternalUrl(url);
}

export function MapLinks({
  address,
  jibunAddress,
  place,
  googleOnly,
}: Record<'address' | 'jibunAddress' | 'place', string> & { googleOnly?: boolean }) {
  const { maps } = useTexts(scheduleDialogTexts);
  const query = address.trim() || jibunAddress.trim() || place.trim();
  if (!query) return null;
  return (
    <div className="hv-agenda__actions">
      {(googleOnly ? (['google'] as const) : (['naver', 'google'] as const)).map((map) => (
        <Button
          key={map}
          variant="ghost"
          size="sm"
          onClick={() => inBackground('map', () => openMapUrl(MAPS[map] + encodeURIComponent(query)))}
        >
          <MapPin size={14} aria-hidden />
          {maps[map]}
        </Button>
      ))}
    </div>
  );
}
