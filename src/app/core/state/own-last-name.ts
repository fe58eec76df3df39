import type { StoreService } from './store-service';

/** The signed-in member's last name, which opens their trips; an empty string if it isn't known. */
export const ownLastName = (store: StoreService) => store.userSubject.value?.profile?.lastName ?? '';
