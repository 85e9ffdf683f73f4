/*
 * Creates a found item or edits an existing one with the same form. The input item, or a blank
 * one, feeds the draft and the picture list, and both start again when that item changes.
 * Submitting rebuilds the full instant from the chosen day, sends a create or an update depending
 * on whether the item has an id, and closes the page with the resulting item.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { form } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { Changes, filledMembers } from '../../models/changes';
import { idOf } from '../../models/read';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { dayOf } from '../../util/days';
import { LostAndFound, movedTo, readLostAndFound } from './lost-and-found';
import { LostAndFoundService } from './lost-and-found.service';

/** The form for an item that was found. */
@Component({
  selector: 'create-lost-and-found',
  templateUrl: './create-item.page.html',
  imports: [formPage, SeparatorComponent],
})
export class CreateLostAndFound {
  /**
   * Left out when a new item is registered.
   */
  readonly lostAndFound = input<LostAndFound>();

  readonly page = thisPage<LostAndFound>();
  private readonly here = inject(Here);
  private readonly service = inject(LostAndFoundService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * A new item is found now until the user picks another day. The date is computed once and kept,
   * so the draft and `onSubmit` work from the same instant.
   */
  private readonly item = computed(
    () => this.lostAndFound() ?? readLostAndFound({ foundAt: new Date().toISOString() }),
  );
  /**
   * An item has at most one picture, but the form holds a list: empty when there is none.
   */
  protected readonly pictures = linkedSignal(() => [this.item().picture].filter(file => !!file));
  protected readonly draft = form(
    linkedSignal(() => {
      // The form shows only the day of `foundAt`. The time of day stays in the item, and `movedTo`
      // puts it back on submit.
      const { title, local, foundAt } = this.item();
      return { title, local, day: dayOf(foundAt) };
    }),
    path => {
      mustBeFilled(path.title, '* Título é obrigatório');
      mustBeFilled(path.day, '* Data de identificação é obrigatório');
      mustBeFilled(path.local, '* Local de identificação é obrigatório');
    },
  );

  /**
   * A getter, so the day is worked out at each read and not fixed when the page opens.
   */
  protected get maxDate() {
    return dayOf();
  }

  protected async onSubmit() {
    const item = this.item();
    const { day, ...typed } = this.draft().value();
    const { condoId } = this.here;
    const picture = this.pictures().at(0) ?? null;
    // Without a picture, the body has none, unless the stored one was removed.
    const body = { ...typed, foundAt: movedTo(day, item.foundAt), picture: picture?._id ?? null };
    const filled = filledMembers(body);
    const saved = await this.actions.run({
      loading: 'Criando...',
      // On an update the changes are spread last, so a value that was emptied on purpose, such as
      // a removed picture's null, is still sent although `filled` leaves it out.
      send: () =>
        item._id
          ? this.changes.save(body, item, changes =>
              this.service.updateLostAndFound(condoId, item._id, { ...filled, ...changes }),
            )
          : this.service.createLostAndFound(condoId, filled),
      failure: {
        title: 'Ops...',
        message: 'Não foi possível registrar este objeto, verifique sua conexão e tente novmente',
      },
    });
    // The page stays open when saving fails. `picture` comes after `body` because the body has
    // only its id, while the list needs the file itself. A new item takes its id from the reply.
    if (saved) await this.page.close({ ...item, ...body, picture, _id: item._id || idOf(saved.result) });
  }
}
