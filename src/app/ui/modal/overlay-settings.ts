import { OVERLAY_DEFAULT_CONFIG, OverlayContainer } from '@angular/cdk/overlay';
import type { Provider } from '@angular/core';
import { AppOverlayContainer } from './app-overlay-container';

/**
 * For services and components that open dialogs or panels. Each provides these itself, because the app's global providers would load the
 * whole CDK with the first page.
 */
export const overlaySettings: Provider[] = [
  // The browser's top layer would put dialogs above every alert and toast.
  { provide: OVERLAY_DEFAULT_CONFIG, useValue: { usePopover: false } },
  { provide: OverlayContainer, useExisting: AppOverlayContainer },
];
