import { inject } from '@angular/core';
import { AddressService } from '../../core/account/address-service';
import { errorCodeOf } from '../../core/api/failure';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { savedAddressOf } from './billing-address-rules';

/** Keeps an address for another time. Nobody waits for it, and it ends also when its form has gone. */
export function billingAddressSaver() {
  const addresses = inject(AddressService);
  const analytics = inject(GoogleAnalyticsService);
  return (address: BillingAddress) =>
    addresses.createNavAddress(savedAddressOf(address)).subscribe({
      next: () => analytics.pushTag({ event: 'save_address' }),
      error: (failure) =>
        analytics.pushTag({ event: 'tavro_error', error_type: 'save_address_failed', error_details: errorCodeOf(failure) }),
    });
}
