/*
 * Combines the window's current size and language with what PlatformService knows, in a new object
 * at each call.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import { PlatformService } from '../device/platform-service';

/** Describes the device to the flag service. */
@Injectable({ providedIn: 'root' })
export class FeatureFlagAttributesService {
  private readonly platform = inject(PlatformService);
  /**
   * Null for a document without a window, in which case the three fields read from it are
   * undefined.
   */
  private readonly window = inject(DOCUMENT).defaultView;

  getBaseAttributes() {
    // Empty strings become 'N/A' as well, not only missing values.
    const { operatingSystemName, operatingSystemVersion, browserName, browserVersion, platform } = this.platform;
    return {
      screenWidth: this.window?.innerWidth,
      screenHeight: this.window?.innerHeight,
      browserLanguage: this.window?.navigator.language,
      os: operatingSystemName || 'N/A',
      osVersion: operatingSystemVersion || 'N/A',
      browserType: browserName || 'N/A',
      browserVersion: browserVersion || 'N/A',
      platform: platform || 'N/A',
    };
  }
}
