/**
 * The wording of a settings page for AI providers and engines. This edition has no such page, so no screen imports
 * these tables and they cost the start nothing. The setup wizard's own texts are `aiWizardTexts`.
 */
export {
  /** @public */ aiEngineTexts,
} from './engines';
export {
  /** @public */ aiKeyTexts,
} from './keys';
export {
  /** @public */ aiPackTexts,
} from './packs';
export {
  /** @public */ aiProviderTexts,
} from './providers';
export {
  /** @public */ aiSearchTexts,
} from './search';
