import { moments } from '../platform';
import { features } from '../shell';
import { endRunningCalls } from './cloud/session';

features.add({ kind: 'overlay', id: 'account', load: () => import('./account/AccountDialog') });
moments.add({ moment: 'exit', name: 'AI', run: endRunningCalls });
