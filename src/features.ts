/**
 * The one list that plugs every feature into its slots: each `<folder>/feature.ts` adds itself when imported here.
 *
 * A new screen is a component and one `features.add({ kind: 'screen', … })` in the `feature.ts` of its folder. Its name,
 * section and search words stand in `shell/screenRegistry.ts`, its icon in `shell/viewIcons.ts`.
 */
import './api/feature';
import './backup/feature';
import './modules/feature';
import './planner/feature';
import './reader/feature';
import './research/feature';
import './scripture/feature';
import './settings/feature';
import './shell/feature';
import './sync/feature';
