/*
 * Has one component store its height on pagehide, then checks which later component receives it.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { heightBeforeReload } from './height-before-reload';

@Component({ selector: 'app-late', changeDetection: ChangeDetectionStrategy.OnPush, template: '' })
class Late {
  readonly height = heightBeforeReload('late');
}

it('returns the height after a reload, and only to the first component', () => {
  const before = TestBed.createComponent(Late);
  const left = TestBed.createComponent(Late);
  Object.defineProperty(before.nativeElement, 'offsetHeight', { value: 412 });
  // The outlet keeps left pages in the document, where they have no height.
  Object.defineProperty(left.nativeElement, 'offsetHeight', { value: 0 });
  // Both listeners run here. The one with height 0 writes nothing, so 412 stays stored whichever
  // runs last.
  window.dispatchEvent(new Event('pagehide'));
  // Creation order matters: the first component reads 412 and removes the key, so the second gets
  // null.
  const heights = [1, 2].map(() => TestBed.createComponent(Late).componentInstance.height);
  expect([before.componentInstance.height, ...heights]).toEqual([null, 412, null]);
});
