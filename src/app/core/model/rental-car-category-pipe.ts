import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';
import { rentalCarCategory } from './car-category';

/** The category of a rental car in a template. */
@Pipe({ name: 'rentalCarCategory' })
export class RentalCarCategoryPipe implements PipeTransform {
  readonly transform = rentalCarCategory;
}
