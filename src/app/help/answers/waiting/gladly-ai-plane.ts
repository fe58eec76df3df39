import { ChangeDetectionStrategy, Component } from '@angular/core';

/** An airliner that climbs across the sky again and again. */
@Component({
  selector: 'shared-gladly-ai-plane',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <svg viewBox="0 0 416.27 305.8" aria-hidden="true">
      <path fill="#0c4d9d" d="m214 139-38-47h-17l17 50z" />
      <path fill="#1f74df" d="M47 150 20 88c-1-3 1-5 4-5h22c3 0 5 1 7 4l45 56z" />
      <path fill="#02397b" d="m20 88 27 62 14-2-27-65H24c-3 0-5 2-4 5z" />
      <path fill="#f5f9ff" d="M30 149c28-9 62-12 104-12h188c33 0 60 9 75 24 3 3 2 7-2 9-19 10-44 14-73 14H158c-49 0-94-13-128-35z" />
      <path fill="#c1ddff" d="M395 170c-19 10-44 14-73 14H158c-35 0-68-7-96-18 30 6 60 8 96 8h170c26 0 49-2 67-4z" />
      <path fill="#1f74df" d="M30 149c28-9 62-12 104-12h6c-10 18-26 32-46 40a236 236 0 0 1-64-28z" />
      <path fill="#002859" d="M362 146c12 4 22 9 29 15h-29c-4 0-6-2-6-6v-5c0-4 2-5 6-4z" />
      <path stroke="#0c4d9d" stroke-width="6" stroke-linecap="round" stroke-dasharray="0 13" d="M160 155h182" />
      <path fill="#02397b" d="M214 196h36c8 0 13 5 13 11s-5 11-13 11h-36c-6 0-8-5-8-11s2-11 8-11z" />
      <path fill="#8fc0ff" d="M252 196c7 1 11 5 11 11s-4 10-11 11c-4-7-4-15 0-22z" />
      <path fill="#1f74df" d="M258 170c-20 24-64 60-98 80-3 2-6 2-9 2h-12c-3 0-4-3-2-5l55-77z" />
      <path fill="#0c4d9d" d="M258 170c-20 24-64 60-98 80-3 2-6 2-9 2h-12c38-24 70-52 92-82z" />
      <path fill="#0c4d9d" d="M92 160c-12 10-30 20-46 26H32c-3 0-4-2-2-4l26-22z" />
    </svg>
  `,
  styles: `
    :host {
      position: absolute;
      top: 50%;
      left: 0;
      z-index: 3;
      width: 400px;
      height: 300px;
      /* Without animations, the plane is in the middle. */
      transform: translate(calc(50cqw - 50%), -58%) rotate(-1deg);
      animation: cross 8s linear -2.5s infinite;
      filter: drop-shadow(0 4px 6px rgb(0 40 89 / 16%)) drop-shadow(0 12px 20px rgb(0 40 89 / 10%));
    }

    svg {
      width: 100%;
      height: 100%;
    }

    @keyframes cross {
      from {
        transform: translate(-100%, calc(25cqh - 50%)) rotate(-1deg);
      }

      to {
        transform: translate(100cqw, calc(-8cqh - 50%)) rotate(-1deg);
      }
    }

    @media (width < 40rem) {
      :host-context(.loading-full-bleed) {
        animation-duration: 6s;
      }
    }
  `,
})
export class GladlyAiPlane {}
