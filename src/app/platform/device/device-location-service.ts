/*
 * Loads the geolocation plugin and asks it for a position anew for each subscriber, then passes on
 * just the two coordinates.
 */
import { inject, Injectable } from '@angular/core';
import { catchError, defer, map, throwError } from 'rxjs';
import { LocationService } from './location-service';
import { NativePlugins } from './native-plugins';

/** Reads the location from the device. */
@Injectable()
export class DeviceLocationService extends LocationService {
  private readonly plugins = inject(NativePlugins);

  override getLocationData() {
    // `defer` starts nothing before a subscription. A failed import and a refused position both
    // end in the one error below.
    return defer(() => this.plugins.geolocation().then(({ Geolocation }) => Geolocation.getCurrentPosition())).pipe(
      map(({ coords: { latitude, longitude } }) => ({ latitude, longitude })),
      catchError(() => throwError(() => new Error('Location data unavailable.'))),
    );
  }
}
