export { CloudUsageBadge } from './account/CloudUsageBadge';
export { ReleaseNotesSection } from './ReleaseNotesSection';
