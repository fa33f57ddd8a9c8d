import { moments } from '../platform';
import { runStartupChecks } from './onepass/startupChecks';

moments.add({ moment: 'before-first-screen', name: 'device sync', run: runStartupChecks });
