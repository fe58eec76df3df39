import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { inPlaceOf } from '../app/core/navigation/offline-routes';
import { MobileOtherRoutes } from '../app/core/navigation/routes';

/** Leaves a page for the offline page, or for another one. A test's outlet would destroy the page, which the app's keeps. */
export function leaveFor(page: HTMLElement, url: string = MobileOtherRoutes.Offline) {
  const router = TestBed.inject(Router);
  TestBed.inject(Location).go(url, '', inPlaceOf(router.url).state);
  const shown = vi.spyOn(router, 'url', 'get').mockReturnValue(url);
  page.dispatchEvent(new CustomEvent('ionViewDidLeave'));
  shown.mockRestore();
}
