/** Loads the screen reader announcer separately, so that it isn't part of the first page's script. */
export { LiveAnnouncer } from '@angular/cdk/a11y';
