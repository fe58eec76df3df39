import { TestBed } from '@angular/core/testing';
import { AdjustJourneyService } from './adjust-journey-service';
import { FlightChangeCommit } from './flight-change-commit';
import { adjustJourneyGuard } from './adjust-journey-guards';

it('x', () => {
  expect([TestBed, AdjustJourneyService, FlightChangeCommit, adjustJourneyGuard]).toBeTruthy();
});
