/** The one list that plugs every feature into its slots: each `<folder>/feature.ts` adds itself when imported here. */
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
