import { isBooksFeatureEnabled, moments, scheduleDeferredStartup } from '../platform';
import { features } from '../shell';

moments.add({
  moment: 'stores-filled',
  name: 'encyclopedias of the library',
  run: () =>
    scheduleDeferredStartup(async () =>
      (await import('./encyclopedia/registration/atStart')).listLibraryEncyclopedias(),
    ),
});

if (isBooksFeatureEnabled()) {
  features.add({ kind: 'screen', views: ['books'], load: () => import('./books/BookScreen') });
  features.add({ kind: 'companion', id: 'books', place: 'background', load: () => import('./books/VaultListener') });
}
