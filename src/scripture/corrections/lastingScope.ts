import { mapAllReadVersions } from '../catalog/bibleReadVersionCatalog';
import { installedBibles } from '../catalog/installedBibles';

/** Readers name a Bible by its title. A rule that is kept under it would be lost when the user renames the Bible. */
export const lastingScope = (shown: string): string =>
  mapAllReadVersions(installedBibles.now()).find(({ title }) => title === shown)?.code ?? shown;
