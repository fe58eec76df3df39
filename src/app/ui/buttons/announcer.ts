/** What speaks to those who listen to the screen, apart from all who load it at its first words. */
export { LiveAnnouncer } from '@angular/cdk/a11y';
