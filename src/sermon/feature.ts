import { localAnswer } from '../api';
import { inBackground, moments } from '../platform';
import { features } from '../shell';

localAnswer.sermons.fill(() => import('./records/sermons'));
localAnswer.analysisSermons.fill(() => import('./records/analysisSermons'));
localAnswer.sermonWriting.fill(() => import('./ai/sermonWriting'));
localAnswer.preachingMethods.fill(() => import('./ai/preachingMethods'));

features.add({ kind: 'screen', views: ['sermon'], load: () => import('./workspace/SermonWorkspaceHub') });
features.add({ kind: 'screen', views: ['sermon-analysis'], load: () => import('./analysis/SermonAnalysisManager') });
features.add({ kind: 'screen', views: ['sermon-stats'], load: () => import('./stats/SermonStatsPanel') });
features.add({ kind: 'screen', views: ['series'], load: () => import('./series/SermonSeriesPanel') });
features.add({
  kind: 'window',
  id: 'sermon-series-help',
  matches: (address) => address.get('window') === 'sermon-series-help',
  load: () => import('./series/SeriesHelpWindow'),
});

features.add({
  kind: 'window',
  id: 'research-wizard',
  matches: (address) => address.get('window') === 'research-wizard',
  load: () => import('./wizards/ResearchWizardWindow'),
});

moments.add({
  moment: 'stores-filled',
  name: 'unsaved sermons',
  run: () =>
    inBackground('unsaved sermons', async () => (await import('./open/unsavedCopies')).recoverUnsavedSermons()),
});
