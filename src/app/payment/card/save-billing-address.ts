import { inject } from '@angular/core';
import { AddressService } from '../../core/account/address-service';
import { errorCodeOf } from '../../core/api/failure';
import type { BillingAddress } from '../../core/model/booking/purchase';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { savedAddressOf } from './billing-address-rules';

/** Saves an address for later payments. Nothing waits for it, and it finishes even if its form has closed. */
export function billingAddressSaver() {
  const addresses = inject(AddressService);
  const analytics = inject(GoogleAnalyticsService);
  return (address: BillingAddress) =>
    addresses.addNavAddress(savedAddressOf(address)).subscribe({
      next: () => analytics.pushTag({ event: 'save_address' }),
      error: (failure) =>
        analytics.pushTag({ event: 'tavro_error', error_type: 'save_address_failed', error_details: errorCodeOf(failure) }),
    });
}
