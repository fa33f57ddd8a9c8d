export { useVellicord } from './account/useVellicord';
export { api } from './api';
export { AI_SETUP_PULL_STREAM_URL, getImageUrl, VAULT_EVENTS_URL, vaultPdfUrl } from './backend/address';
export { apiHttpClient } from './backend/client';
export {
  generateImageWithVellicord,
  synthesizeSpeechWithVellicord,
  type VellicordSpeechRequest,
  type VellicordSpeechResult,
} from './cloud/ai/aiMedia';
export {
  analyzeSermonWithVellicord,
  generateSlideImageWithVellicord,
  planSlidesWithVellicord,
  type ShortenInput,
  SLIDES_CONSENT_VERSION,
  type SlidesRequestInput,
  shortenSlideTextWithVellicord,
} from './cloud/ai/aiSlides';
export { type AiGenerateRequest, generateWithVellicord } from './cloud/ai/aiText';
export { readVellicordAnnouncements, type VellicordAnnouncement } from './cloud/announcements';
export { getVellicordApiBaseUrl, setVellicordApiBaseUrl, VELLICORD_PRODUCT_ID } from './cloud/apiAddress';
export { randomUuid } from './cloud/randomUuid';
export {
  getLatestDesktopRelease,
  getLatestMobileRelease,
  getManagedMobileRelease,
} from './cloud/releases';
export { type Page, requestJson, vellicordAuthedJson } from './cloud/requests';
export { readServiceInfo, type ServiceInfo } from './cloud/serviceInfo';
export {
  clearVellicordSession,
  getCurrentVellicordDeviceId,
  getVellicordSessionRevision,
  hasVellicordSession,
  isVellicordAiEnabled,
  setVellicordAiEnabled,
} from './cloud/session';
export {
  getVellicordAccountEmail,
  getVellicordAccountKey,
  listVellicordDevices,
  logoutVellicord,
  type RegisteredDevice,
  readVellicordProfile,
  registerVellicord,
  revokeVellicordDevice,
  type VellicordProfile,
  type VellicordRegistration,
  verifyVellicordEmailLink,
} from './cloud/signIn/account';
export {
  exchangeGoogleDesktopAuthorization,
  getGoogleDesktopClientId,
  refreshGoogleDriveDesktopAccess,
} from './cloud/signIn/google';
export { type PostLoginInfo, registerPostLoginHandler, whenSignInIsOver } from './cloud/signIn/postLogin';
export { type PreloginResult, prelogin } from './cloud/signIn/prelogin';
export { loginVellicord } from './cloud/signIn/signIn';
export {
  createVellicordTicket,
  createVellicordTicketDraft,
  listVellicordTickets,
  readVellicordTicket,
  replyToVellicordTicket,
  type SupportTicket,
  type TicketDraft,
} from './cloud/supportTickets';
export {
  getVellicordUsageHistory,
  type TimeRange,
  type UsageRecord,
} from './cloud/usageHistory';
export { mergeVaultContents, openVault, readVaultKeySalt, sealVault, type VaultContent } from './cloud/vault/vaultBlob';
export { deriveVaultKeys, newVaultSalt, stretchInWorker } from './cloud/vault/vaultKeys';
export { getVellicordApiErrorMessage, VellicordApiError } from './cloud/vellicordError';
export { type KeyValidation, readValidateKeyResult } from './keyValidation';
export {
  type AiFile,
  type AiProgress,
  type AiTaskOptions,
  type ChatMessage,
  type IllustrationRequest,
  type LocalAnswers,
  localAnswer,
  type SermonCategory,
  type SermonListItem,
  type SermonRecord,
  type SermonSupplement,
} from './localAnswers';
export { type MethodResearchDraft, ostrelDrafts, pellisandDrafts } from './operations/draftStores';
export { list as generatedImageList } from './operations/imageStore';
export { invalidateSettingsCache } from './settings';
