import type { User } from '../../core/model/account';

/** What the traveller wants to be called. */
export const firstNameOf = (user: User | null | undefined) => user?.profile.preferredFirstName || user?.profile.firstName || '';
