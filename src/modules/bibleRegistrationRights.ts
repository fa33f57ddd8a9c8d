import { storedValue } from '../platform';

const accepted = storedValue({
  key: 'halvenmoor.bible-registration-rights-confirmed.v1',
  read: (text) => text === 'accepted',
  write: () => 'accepted',
  fallback: false,
});

/** Whether the user has confirmed to hold the rights to the Bibles that they register. */
export const hasAcceptedBibleRegistrationRights = (): boolean => accepted.get();

/** False when the confirmation couldn't be kept: the question then stays open. */
export const acceptBibleRegistrationRights = (): boolean => accepted.set(true) && accepted.get();
