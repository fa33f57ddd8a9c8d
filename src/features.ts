/** The one list that plugs every feature into its slots: each `<folder>/feature.ts` adds itself when imported here. */
import './modules/feature';
import './shell/feature';
