import type { Profile } from './account';

/** The name that a traveller prefers to be called by. Empty if the account has none. */
export const firstNameOf = (profile: Profile | null | undefined) => profile?.preferredFirstName || profile?.firstName || '';
