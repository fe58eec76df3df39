import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * The blue sky at the top of a page. It contains the header, below it the page's controls or the destination (nothing else), and clouds
 * that the first card overlaps. From 1024 px on, all of it is a single strip.
 */
@Component({
  selector: 'app-sky',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ng-content select="booking-mobile-top-navbar" />
    <div class="below"><ng-content /></div>
  `,
  styleUrl: './sky.css',
})
export class Sky {}
