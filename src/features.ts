/**
 * The one list that plugs every feature into its slots: each `<folder>/feature.ts` adds itself when imported here.
 *
 * A new screen is a component and one `features.add({ kind: 'screen', … })` in the `feature.ts` of its folder. What its
 * `menu` says there is all that the menus, the palette and the trail know of it.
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
