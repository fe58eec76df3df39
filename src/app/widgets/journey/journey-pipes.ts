import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { countInfants } from '../../core/model/booking/booking-predicates';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { formatDateTime, isRedEye } from '../../core/model/time/station-time';

@Pipe({ name: 'formatDateTime' })
export class FormatDateTimePipe implements PipeTransform {
  readonly transform = formatDateTime;
}

@Pipe({ name: 'formatFlightNumber' })
export class FormatFlightNumberPipe implements PipeTransform {
  readonly transform = formatFlightDesignator;
}

@Pipe({ name: 'redEye' })
export class RedEyePipe implements PipeTransform {
  readonly transform = isRedEye;
}

@Pipe({ name: 'infantCount' })
export class InfantCountPipe implements PipeTransform {
  readonly transform = countInfants;
}
