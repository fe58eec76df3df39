import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Badge } from './badge';

@Component({
  imports: [Badge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-badge variant="box-dot" color="red" showClose>Default</shared-badge>
    <button shared-badge variant="pill" color="gray" showClose>All Travelers</button>
    <shared-badge variant="unknown" color="gold">New</shared-badge>
  `,
})
class Host {}

it('draws each variant in the given colour', async () => {
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const [dotted, pressable, unknown] = [...(fixture.nativeElement as HTMLElement).children];

  expect(dotted!.className).toContain('bg-white');
  expect(dotted!.querySelector('.bg-red-500')).not.toBeNull();
  expect(dotted!.querySelector('ng-icon'), 'only a button can be closed').toBeNull();

  expect(pressable!.className).toContain('bg-gray-100');
  expect(pressable!.className).not.toContain('ring');
  expect(pressable!.querySelector('ng-icon')).not.toBeNull();

  expect(unknown!.className).toContain('rounded-full');
  expect(unknown!.className).toContain('ring-gold-200');
});
