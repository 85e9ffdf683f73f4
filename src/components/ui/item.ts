import { booleanAttribute, computed, Directive, input, output } from '@angular/core';
import { fullName, type Named } from '../../models/person-name';
import type { Picture } from '../people/person-picture';
import { Tone } from './status-chip';

type Person = (Named | { readonly name: string }) & { readonly picture?: Picture | null };

type Line = string | false | null | undefined;

/** A tap is for the nearest of these: a row or card, or a control inside it. */
const ANSWERING =
  '.tappable, .choice, a, button:not(.heading), input:not(.mark), ion-button, ion-checkbox, ion-toggle, ion-select, icon-button';

/** What rows and cards have in common: how they name their record, and being tapped. */
@Directive({
  host: {
    '[class.tappable]': 'tappable() || href()',
    '[attr.data-tone]': 'tone() ?? "neutral"',
    '(click)': 'onClick($event)',
  },
})
export class Item {
  /** A person's name unless told. */
  readonly heading = input<string | null>();
  /** Quiet lines under the heading; empty ones are left out. */
  readonly detail = input<Line | readonly Line[]>();
  /** Drawing from ionicons/icons; stands in for a missing picture. */
  readonly icon = input<string>();
  /** Of a thing; a person brings a round one. */
  readonly picture = input<Picture | null>();
  readonly person = input<Person | null>();
  /** Colours the icon, and a card's edge. */
  readonly tone = input<Tone>();
  /** Marks what is unread: a word or number, or true for a dot. */
  readonly badge = input<string | number | boolean | null>();
  readonly tappable = input(false, { transform: booleanAttribute });
  /** A tap opens this address outside the app. */
  readonly href = input<string>();
  readonly hasOptions = input(false, { transform: booleanAttribute });
  /** Anywhere but on a control inside it. */
  readonly tap = output<Event>();
  readonly options = output<Event>();

  readonly name = computed(() => {
    const person = this.person();
    return this.heading() ?? (person && ('firstName' in person ? fullName(person).trim() : person.name));
  });
  readonly lines = computed(() => [this.detail()].flat().filter(Boolean));

  protected onClick(event: Event) {
    const nearest = (event.target as Element).closest(ANSWERING);
    if (nearest === event.currentTarget) this.tap.emit(event);
  }
}

export const item = {
  directive: Item,
  inputs: [
    'heading',
    'detail',
    'icon',
    'picture',
    'person',
    'tone',
    'badge',
    'tappable',
    'href',
    'hasOptions',
  ],
  outputs: ['tap', 'options'],
};
