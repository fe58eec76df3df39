import type { ComponentFixture } from '@angular/core/testing';

/** Opens a page as the outlet does, which keeps pages alive after the traveller has left them. */
export async function enterPage(fixture: ComponentFixture<unknown>) {
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewWillEnter'));
  await fixture.whenStable();
}

export async function leavePage(fixture: ComponentFixture<unknown>) {
  (fixture.nativeElement as HTMLElement).dispatchEvent(new CustomEvent('ionViewDidLeave'));
  await fixture.whenStable();
}
