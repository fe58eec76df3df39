import { ChangeDetectionStrategy, Component } from '@angular/core';

/**
 * The sky that a page begins under: its header, below it on blue what the page gives (controls, or the destination; nothing else), and clouds
 * on which the first card stands. From 1024 px on all of it is one strip.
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
