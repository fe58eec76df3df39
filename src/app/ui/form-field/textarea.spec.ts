/*
 * Checks that a text area which measures 0 when first drawn gets its height once it is focused.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Textarea } from './textarea';

it("is as high as its text, even if it wasn't visible when it was drawn", async () => {
  @Component({
    imports: [Textarea],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `<textarea sharedTextarea autoResize></textarea>`,
  })
  class Page {}
  // Stands in for a hidden text area: at 0, `fitHeight` leaves the height at `auto`.
  const height = vi.spyOn(Element.prototype, 'scrollHeight', 'get').mockReturnValue(0);
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const area = (fixture.nativeElement as HTMLElement).querySelector('textarea')!;
  expect(area.style.height).toBe('auto');

  height.mockReturnValue(72);
  // Focusing measures again, now 72, without any typing.
  area.dispatchEvent(new Event('focus'));
  expect(area.style.height).toBe('72px');
});
