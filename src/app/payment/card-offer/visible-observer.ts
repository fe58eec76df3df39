import type { OnInit } from '@angular/core';
import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';

/** Emits each time a part of its element comes into view, and again when half of it is visible. */
@Directive({ selector: '[sharedVisibleObserver]' })
export class VisibleObserver implements OnInit {
  readonly whenVisible = output<true>();

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly lifetime = inject(DestroyRef);

  ngOnInit() {
    const tell = (entries: IntersectionObserverEntry[]) => {
      for (const { isIntersecting } of entries) if (isIntersecting) this.whenVisible.emit(true);
    };
    const observer = new IntersectionObserver(tell, { threshold: 0.5 });
    observer.observe(this.element);
    this.lifetime.onDestroy(() => observer.disconnect());
  }
}
