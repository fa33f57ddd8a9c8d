export { CloudUsageBadge } from './account/usage/CloudUsageBadge';
export { ReleaseNotesSection } from './ReleaseNotesSection';
