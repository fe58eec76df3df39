import { Injectable } from '@angular/core';
import { UrlHandlingStrategy, UrlTree } from '@angular/router';
import { keepLastName } from '../../core/state/last-names';

/** The code of a trip in the path of its own page, or of a page that cancels its flights. */
const CODE_IN_PATH = /\/trip\/(?:cancel\/[\w-]+\/)?(\w+)/;

/**
 * Takes the last name out of every address, and keeps it in the tab until the traveller logs out. Together with the trip's code it opens
 * the trip for everybody, so it must not be in the browser's history.
 */
@Injectable({ providedIn: 'root' })
export class PrivateAddresses extends UrlHandlingStrategy {
  override shouldProcessUrl() {
    return true;
  }

  override extract(address: UrlTree): UrlTree {
    // A link may have the name twice.
    const lastName = address.queryParamMap.get('lastName');
    if (lastName === null) return address;
    const { lastName: _, ...others } = address.queryParams as Partial<Record<string, string>>;
    const recordLocator = others['recordLocator'] ?? CODE_IN_PATH.exec(address.toString())?.[1];
    if (recordLocator && lastName) keepLastName(recordLocator, lastName);
    return new UrlTree(address.root, others, address.fragment);
  }

  override merge(address: UrlTree) {
    return address;
  }
}
