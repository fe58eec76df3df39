import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TestFlags } from '../../../testing/test-flags';
import { FeatureFlag } from '../../core/model/feature-flag';
import { EmailInput } from './email-input';

@Component({ imports: [EmailInput], changeDetection: ChangeDetectionStrategy.OnPush, template: '<input appEmailInput />' })
class Page {}

it('opens the keyboard for email addresses once the flags have arrived', async () => {
  const flags = new TestFlags();
  TestBed.configureTestingModule({ providers: [flags.provider] });
  const fixture = TestBed.createComponent(Page);
  await fixture.whenStable();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  expect(input.hasAttribute('inputmode')).toBe(false);
  flags.switch({ [FeatureFlag.HtmlInputTypes]: true });
  await fixture.whenStable();
  expect(input.getAttribute('inputmode')).toBe('email');
});
