import { MobileCheckInRoutes } from '../../core/navigation/routes';

/** The boarding passes as they are on the device: this opens without a network. */
export const SAVED_PASSES_ADDRESS = `${MobileCheckInRoutes.BoardingPasses}?cache=true`;

/** Says so where the traveller didn't ask for the saved ones. */
export const LOADING_SAVED_PASS = 'Loading saved boarding pass.';
