import { booleanAttribute, computed, Directive, input, output } from '@angular/core';
import { fullName, type Named } from '../../models/person-name';
import type { Picture } from '../people/person-picture';
import { Tone } from './status-chip';

type Person = (Named | { readonly name: string }) & { readonly picture?: Picture | null };

type Line = string | false | null | undefined;

/** A tap counts only for the nearest of these: the row or card itself, or a control inside it. */
const TAPPABLE =
  '.tappable, .choice, a, button:not(.heading), input:not(.mark), ion-button, ion-checkbox, ion-toggle, ion-select, icon-button';

/** Browsers start no new line after a slash, but split the words instead. A zero-width space after it allows the line break. */
const SLASH_IN_WORDS = /\p{L}\/(?=\p{L})/gu;

/** The inputs and outputs that `item-row` and `item-card` share. */
@Directive({
  host: {
    '[class.tappable]': 'tappable() || href()',
    '[attr.data-tone]': 'tone() ?? "neutral"',
    '(click)': 'onClick($event)',
  },
})
export class Item {
  /** The name of `person` by default. */
  readonly heading = input<string | null>();
  /** One or more smaller lines under the heading. Empty ones are left out. */
  readonly detail = input<Line | readonly Line[]>();
  /** From ionicons/icons. With `picture`, it is shown only if there is no picture. */
  readonly icon = input<string>();
  /** The picture of a thing. That of a person comes with `person`, and is round. */
  readonly picture = input<Picture | null>();
  /** Shows the person's picture and name. */
  readonly person = input<Person | null>();
  /** The colour of the icon, and of the edge of a card. */
  readonly tone = input<Tone>();
  /** Marks the record as new or unread: a short text or number, or true for a dot. */
  readonly badge = input<string | number | boolean | null>();
  readonly tappable = input(false, { transform: booleanAttribute });
  /** A tap opens this address outside the app. */
  readonly href = input<string>();
  /** Shows the button "Opções", which emits `options`. */
  readonly hasOptions = input(false, { transform: booleanAttribute });
  /** The user has tapped the row or card, but not a control inside it. */
  readonly tap = output<Event>();
  readonly options = output<Event>();

  readonly name = computed(() => {
    const person = this.person();
    const name =
      this.heading() ?? (person && ('firstName' in person ? fullName(person).trim() : person.name));
    return name?.replace(SLASH_IN_WORDS, '$&\u200b');
  });
  readonly lines = computed(() => [this.detail()].flat().filter(Boolean));

  protected onClick(event: Event) {
    const nearest = (event.target as Element).closest(TAPPABLE);
    if (nearest === event.currentTarget) this.tap.emit(event);
  }
}

/** For the `hostDirectives` of `item-row` and `item-card`. */
export const itemDirective = {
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
