export { SignInPauseNotice } from './account/SignInPauseNotice';
export { CloudUsageBadge } from './account/usage/CloudUsageBadge';
export { ReleaseNotesSection } from './ReleaseNotesSection';
