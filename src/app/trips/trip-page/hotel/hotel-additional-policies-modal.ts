import { DIALOG_DATA } from '@angular/cdk/dialog';
import { TitleCasePipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { HotelRecord } from '../../../core/model/hotels/hotel-record';
import { Modal } from '../../../ui/modal/modal';

/** Lists a hotel's amenities and rules. */
@Component({
  selector: 'shared-hotel-additional-policies-modal',
  imports: [Modal, TitleCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Additional Policies and Details" alignment="start" mobileFullScreen="full">
      <h4 class="mt-4">Amenities</h4>
      @for (amenity of data.amenities; track $index) {
        <p>{{ amenity.name }}</p>
      }
      <h4 class="mt-4">Attributes</h4>
      @for (category of categories; track category.name) {
        <h5 class="mt-2 font-semibold">{{ category.name | titlecase }}</h5>
        <ul class="list-disc pl-5">
          @for (text of category.texts; track $index) {
            <li>{{ text }}</li>
          }
        </ul>
      }
    </shared-modal>
  `,
})
export class HotelAdditionalPoliciesModal {
  protected readonly data = inject<Pick<HotelRecord, 'attributes' | 'amenities'>>(DIALOG_DATA);
  protected readonly categories = Object.entries(this.data.attributes ?? {}).map(([name, texts]) => ({ name, texts: texts ?? [] }));
}
