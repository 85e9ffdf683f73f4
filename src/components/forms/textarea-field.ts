import { Component, input } from '@angular/core';
import { FieldTree } from '@angular/forms/signals';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import { FieldBox } from './field-box';

/** A form field for a text of several lines. It grows with its text up to `maxHeight`, and scrolls from there on. */
@Component({
  selector: 'textarea-field',
  imports: [FieldBox, IonTextarea],
  template: `
    <ion-textarea
      autoGrow
      autocapitalize="sentences"
      [spellcheck]="true"
      [fieldBox]="field()"
      [label]="label()"
      [placeholder]="placeholder()"
      [rows]="rows()"
      [maxlength]="maxlength()"
      [counter]="!!maxlength()"
      [style.--max-height]="maxHeight()"
      [value]="field()().value()"
      (ionInput)="field()().controlValue.set($event.detail.value ?? '')"
    />
    <!-- Not inside ion-textarea, where screen readers would read the button as a part of the label. -->
    <ng-content select="clear-button" />
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    :host:has(clear-button) ion-textarea {
      --padding-end: 48px !important;
    }
    :host ::ng-deep clear-button {
      position: absolute;
      top: 4px;
      right: 4px;
      z-index: 3;
    }
    :host ::ng-deep .native-wrapper {
      max-height: var(--max-height);
      overflow-y: auto;
    }
  `,
})
export class TextareaField {
  readonly field = input.required<FieldTree<string>>();
  /** Without a label, screen readers read the placeholder. */
  readonly label = input<string>();
  readonly placeholder = input('');
  /** The height of the empty field, in lines. */
  readonly rows = input(2);
  readonly maxlength = input<number>();
  readonly maxHeight = input('30vh');
}
