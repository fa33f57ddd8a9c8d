import { features } from '../shell';

features.add({ kind: 'screen', views: ['library'], load: () => import('./list/ResourceLibraryPanel') });
features.add({
  kind: 'screen',
  views: ['illustrations'],
  load: () => import('./illustrations/IllustrationMaterialFinder'),
});
features.add({ kind: 'screen', views: ['image-studio'], load: () => import('./images/ImageStudioPanel') });
