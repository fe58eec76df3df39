import { inject, Injectable } from '@angular/core';
import { SharedLinks } from '../core/config/shared-links';
import { BrowserService } from '../platform/browser/browser-service';

/** Opens the website's form for questions to the airline. */
@Injectable({ providedIn: 'root' })
export class SupportContactFormService {
  private readonly browser = inject(BrowserService);

  goToGetForm() {
    return this.browser.openPage(`${SharedLinks.BaseFlytavroLink}${SharedLinks.SupportLink}?contactGet=true`);
  }
}
