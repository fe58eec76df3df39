/**
 * The text for refused upgrades that have no more specific explanation.
 */
export const UPGRADE_FAILED = 'Could not upgrade your bundle at this time. Please try again later.';
