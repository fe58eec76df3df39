import { EditTrip } from './edit-trip';
import { ManageTripService } from './manage-trip-service';

/** What belongs to one trip's page, and goes with it. Dialogs that act on the trip get the page's injector. */
export const MANAGE_TRIP_PROVIDERS = [ManageTripService, EditTrip];
