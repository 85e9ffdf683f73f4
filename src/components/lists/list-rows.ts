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
import { ListOptions, listOptionsDirective } from './list-options';
import { RowGroup } from './row-group';
import { StateRow } from './state-row';

const GROUP_SIZE = 10;

interface Item {
  readonly _id: string;
}

/**
 * A list as a part of a page: its rows, or its loading, error or empty state. It loads the next page when the user scrolls
 * to the end. Content marked `empty` is shown below the text of an empty list. For its texts and layout, see `ListOptions`.
 */
@Component({
  selector: 'list-rows',
  imports: [NgTemplateOutlet, IonButton, IonSpinner, RowGroup, Seen, StateRow],
  hostDirectives: [listOptionsDirective],
  templateUrl: './list-rows.html',
  styleUrl: './list-rows.css',
})
export class ListRows {
  /** Its own inputs by default; a `list-frame` passes on those of its own element. */
  readonly of = input(inject(ListOptions));

  protected readonly isInSection = !!inject(PageSection, { optional: true });
  private readonly list = computed(() => this.of().list());
  /** The rows in groups, so that a change to one row renders only its group again. */
  protected readonly groups = linkedSignal<readonly Item[], Group<Item>[]>({
    source: () => this.list().items(),
    computation: (items, previous) => grouped(items, GROUP_SIZE, previous?.value),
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
