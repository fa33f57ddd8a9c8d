export { CloudUsageBadge } from './account/CloudUsageBadge';
