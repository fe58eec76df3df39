import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { EquipmentType } from '../../../core/model/flights/equipment';
import { SeatMapExit } from '../seat-map-exit';
import { Lavatory } from './lavatory';
import { Nose } from './nose';
import { Tail } from './tail';

/** The plane from above, drawn around the seat map that is its content. The wings extend beyond it on both sides. */
@Component({
  selector: 'shared-plane-body',
  imports: [Lavatory, Nose, SeatMapExit, Tail],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="nose" [class.centred]="isMobile()" [class.whole]="displayOnly()"><shared-nose /></div>
    <div class="body" [class.centred]="isMobile()">
      @if (availableSeatMap()) {
        <div class="lavatories front"><shared-lavatory /></div>
        <div class="doors"><shared-seat-map-exit direction="left" /><shared-seat-map-exit direction="right" /></div>
      }
      <div class="cabin"><ng-content /></div>
      @if (availableSeatMap()) {
        <div class="doors"><shared-seat-map-exit direction="left" /><shared-seat-map-exit direction="right" /></div>
        <div class="lavatories">
          <shared-lavatory />
          @if (equipment() === A220) {
            <shared-lavatory />
          }
        </div>
      }
    </div>
    <div class="tail" [class.centred]="isMobile()" [class.whole]="displayOnly()"><shared-tail [shortTail]="!displayOnly()" /></div>
  `,
  styleUrl: './plane-body.css',
})
export class PlaneBody {
  /** Without a seat map, the exits and lavatories are left out. */
  readonly availableSeatMap = input(true, { transform: booleanAttribute });
  readonly equipment = input<string | null>();
  /** Centres the plane on the page. */
  readonly isMobile = input(false, { transform: booleanAttribute });
  /** Shows the whole plane, from the nose to the end of the tail. */
  readonly displayOnly = input(false, { transform: booleanAttribute });

  protected readonly A220 = EquipmentType.A220;
}
