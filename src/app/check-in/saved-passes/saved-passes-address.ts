import { MobileCheckInRoutes } from '../../core/navigation/routes';

/** Opens the boarding passes saved on the device, which also works offline. */
export const SAVED_PASSES_ADDRESS = `${MobileCheckInRoutes.BoardingPasses}?cache=true`;

/** Shown when the app opens saved passes that the traveller didn't ask for. */
export const LOADING_SAVED_PASS = 'Loading saved boarding pass.';
