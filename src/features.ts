/**
 * The one list that plugs every feature into its slots: each `<folder>/feature.ts` adds itself when imported here.
 *
 * A new screen is a component and one `features.add({ kind: 'screen', … })` in the `feature.ts` of its folder. The
 * screens that the menus already name need no more. Any other gets one entry in `shell/screenRegistry.ts`, which puts it
 * into the palette, and a line in `shell/phoneMenus.ts` if phones shall offer it.
 */
import './ai/feature';
import './api/feature';
import './backup/feature';
import './library/feature';
import './import/feature';
import './deck/feature';
import './documents/feature';
import './modules/feature';
import './original/feature';
import './planner/feature';
import './reader/feature';
import './research/feature';
import './scripture/feature';
import './sermon/feature';
import './settings/feature';
import './shell/feature';
import './speech/feature';
import './studio/feature';
import './sync/feature';
