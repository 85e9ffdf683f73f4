import { NgTemplateOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  untracked,
} from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { PageSection } from '../ui/page-section';
import { Seen } from '../ui/seen.directive';
import { Group, grouped } from './groups';
import { Listing, listing } from './listing';
import { RowGroup } from './row-group';
import { StateRow } from './state-row';

const GROUP_SIZE = 10;

interface Item {
  readonly _id: string;
}

/**
 * A list that is a part of a page: its rows, or what stands in their place, and the next page on reaching the end.
 * What is marked `empty` stands under the words of an empty list.
 */
@Component({
  selector: 'list-rows',
  imports: [NgTemplateOutlet, IonButton, IonSpinner, RowGroup, Seen, StateRow],
  hostDirectives: [listing],
  templateUrl: './list-rows.html',
  styleUrl: './list-rows.css',
})
export class ListRows {
  /** Given by the frame around it. */
  readonly of = input(inject(Listing));

  /** There the rows lie on the section's surface. */
  protected readonly isInSection = !!inject(PageSection, { optional: true });
  protected readonly list = computed(() => this.of().list());
  protected readonly groups = linkedSignal<readonly Item[], Group<Item>[]>({
    source: () => this.list().items(),
    computation: (items, before) => grouped(items, GROUP_SIZE, before?.value),
  });
  protected readonly GROUP_SIZE = GROUP_SIZE;
  protected readonly placeholders = computed(() => [...Array(this.of().placeholders()).keys()]);

  constructor() {
    afterRenderEffect(() => {
      const list = this.list();
      untracked(() => list.start());
    });
  }
}
