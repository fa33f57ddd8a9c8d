/**
 * The wording of a settings page for AI providers and engines. This edition has no such page, so no screen imports
 * these tables and they cost the start nothing. The setup wizard's own texts are `aiWizardTexts`.
 */
export { aiEngineTexts } from './engines';
export { aiKeyTexts } from './keys';
export { aiPackTexts } from './packs';
export { aiProviderTexts } from './providers';
export { aiSearchTexts } from './search';
