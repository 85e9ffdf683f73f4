import { NgTemplateOutlet } from '@angular/common';
import { Component, input, TemplateRef } from '@angular/core';

/** A few rows of a long list. As a component of its own it is not checked again when only other rows change. */
@Component({
  selector: 'row-group',
  imports: [NgTemplateOutlet],
  template: `
    @for (item of items(); track item._id) {
      <ng-container *ngTemplateOutlet="row(); context: { $implicit: item }" />
    }
  `,
})
export class RowGroup {
  readonly items = input.required<readonly { readonly _id: string }[]>();
  readonly row = input.required<TemplateRef<unknown>>();
}
