import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { MobileBookingRoutes } from '../../core/navigation/routes';
import { SearchRecord } from './availability/search-record';

/** Leads from the flights back to the search form, which then starts over. */
@Injectable({ providedIn: 'root' })
export class EditSearchService {
  private readonly navigation = inject(NavController);
  private readonly record = inject(SearchRecord);

  /** Keeps the search if the traveller decides to stay on the page. */
  editSearchCriteria() {
    void this.navigation.navigateBack(MobileBookingRoutes.Base).then((hasLeft) => {
      if (hasLeft) this.record.forget();
    });
  }
}
