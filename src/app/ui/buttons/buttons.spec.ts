import { ChangeDetectionStrategy, Component, inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ButtonsLoading } from './buttons-loading';
import { ButtonsPrimary } from './buttons-primary';
import { ButtonsTextLink } from './buttons-text-link';
import { Loading } from './loading';
import { LoadingButton } from './loading-button';

const announced = () => document.querySelector('.cdk-live-announcer-element')?.textContent ?? '';

it('announces when a button starts and finishes loading; in between it keeps the focus but ignores presses', async () => {
  @Component({
    imports: [ButtonsLoading, ButtonsPrimary],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `<form (submit)="sent($event)">
      <button sharedButtonsPrimary [sharedButtonsLoading]="loading()" (click)="pressed()">Continue</button>
    </form>`,
  })
  class Host {
    readonly loading = signal(false);
    readonly pressed = vi.fn();
    readonly sent = vi.fn((event: Event) => event.preventDefault());
  }
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  expect(announced()).toBe('');

  fixture.componentInstance.loading.set(true);
  await vi.waitFor(() => expect(announced()).toBe('Loading'));
  expect(button.textContent).toBe('Continue');
  const { pressed, sent } = fixture.componentInstance;
  document.body.append(fixture.nativeElement as HTMLElement);
  button.focus();
  button.click();
  expect(document.activeElement).toBe(button);
  expect([pressed, sent].map((each) => each.mock.calls.length)).toEqual([0, 0]);

  fixture.componentInstance.loading.set(false);
  await vi.waitFor(() => expect(announced()).toBe('Loading complete'));
  button.click();
  expect([pressed, sent].map((each) => each.mock.calls.length)).toEqual([1, 1]);
});

it('shows an arrow only in the style that has arrows, and names the icon for logging out', async () => {
  @Component({
    imports: [ButtonsTextLink],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `
      <button sharedButtonsTextLink [style]="'tertiary-mobile'" arrowRight>Details</button>
      <button sharedButtonsTextLink arrowRight>Details</button>
      <button sharedButtonsTextLink [style]="'logout'" arrowRight>Log Out</button>
    `,
  })
  class Host {}
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const [withArrow, plain, logOut] = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  expect(withArrow!.querySelectorAll('ng-icon')).toHaveLength(1);
  expect(plain!.querySelector('ng-icon')).toBeNull();
  expect([...logOut!.querySelectorAll('ng-icon')].map((icon) => icon.getAttribute('aria-label'))).toEqual(['Log Out Icon']);
});

it('ignores presses while the older button is loading', async () => {
  const loading = signal(true);
  const pressed = vi.fn();
  const fixture = TestBed.createComponent(LoadingButton, {
    bindings: [inputBinding('loading', loading), outputBinding('clickEvent', pressed)],
  });
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('ion-button')!;
  expect(button.disabled).toBe(true);
  loading.set(false);
  await fixture.whenStable();
  button.click();
  expect(pressed).toHaveBeenCalledOnce();
});

it('keeps the content that it hides while loading', async () => {
  @Component({
    imports: [Loading],
    changeDetection: ChangeDetectionStrategy.OnPush,
    template: `<booking-mobile-loading [loading]="loading()"><input /></booking-mobile-loading>`,
  })
  class Host {
    readonly loading = signal(true);
  }
  const fixture = TestBed.createComponent(Host);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const field = element.querySelector('input')!;
  expect(field.closest('[hidden]')).not.toBeNull();
  expect(element.querySelector('[role=progressbar]')).not.toBeNull();

  fixture.componentInstance.loading.set(false);
  await fixture.whenStable();
  expect(element.querySelector('input')).toBe(field);
  expect(field.closest('[hidden]')).toBeNull();
  expect(element.querySelector('[role=progressbar]')).toBeNull();
});
