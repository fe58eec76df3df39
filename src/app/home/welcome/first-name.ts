import type { User } from '../../core/model/account';

/** The name that the traveller prefers to be called by. */
export const firstNameOf = (user: User | null | undefined) => user?.profile.preferredFirstName || user?.profile.firstName || '';
