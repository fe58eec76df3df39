import type { ComponentFixture } from '@angular/core/testing';
import { TestBed } from '@angular/core/testing';
import { StoreService } from '../app/core/state/store-service';

/** Opens a page as the outlet does, which keeps pages alive after the traveller has left them. */
export async function enterPage(fixture: ComponentFixture<unknown>) {
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await fixture.whenStable();
}

export async function leavePage(fixture: ComponentFixture<unknown>) {
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewDidLeave'));
  await fixture.whenStable();
}

/** Sends the app to the background and brings it back so many minutes later. */
export function comeBackAfter(minutes: number) {
  const { appIsOpenSubject } = TestBed.inject(StoreService);
  appIsOpenSubject.next(false);
  vi.setSystemTime(Date.now() + minutes * 60_000);
  appIsOpenSubject.next(true);
}
