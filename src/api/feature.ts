import { features } from '../shell';

features.add({ kind: 'overlay', id: 'account', load: () => import('./account/AccountDialog') });
