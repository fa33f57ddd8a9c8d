export { KjvUkAvailabilityNotice } from './bundles/KjvUkAvailabilityNotice';
