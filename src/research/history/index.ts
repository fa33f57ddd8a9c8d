export * from './moduleUsageTracker';
export * from './researchSearchHistory';
export * from './usageKinds';
