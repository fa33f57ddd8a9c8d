import { moments, scheduleDeferredStartup } from '../platform';

moments.add({
  moment: 'stores-filled',
  name: 'encyclopedias of the library',
  run: () =>
    scheduleDeferredStartup(async () =>
      (await import('./encyclopedia/registration/atStart')).listLibraryEncyclopedias(),
    ),
});
