import { OVERLAY_DEFAULT_CONFIG, OverlayContainer } from '@angular/cdk/overlay';
import type { Provider } from '@angular/core';
import { AppOverlayContainer } from './app-overlay-container';

/** Whatever opens a dialog or a panel provides them for itself: among the app's own providers they would load the whole kit with the first screen. */
export const overlaySettings: Provider[] = [
  // In the browser's top layer, dialogs would hide every alert and toast.
  { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
  { provide: OverlayContainer, useExisting: AppOverlayContainer },
];
