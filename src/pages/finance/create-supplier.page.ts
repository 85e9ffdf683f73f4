/*
 * Shows, creates and edits a supplier, which is a contact of type `SUPPLIER`. The form has one
 * phone and one email, whereas the contact stores lists, so two `FirstEntry` objects translate
 * between the field and its list. On saving, `body` gathers the draft, both lists and the picture,
 * and `save` sends them as a new contact or as changes to the opened one. Values with stars pass
 * the form's checks as they are.
 */
import { Component, inject, input, linkedSignal } from '@angular/core';
import { form, readonly } from '@angular/forms/signals';
import { must } from '../../components/forms/must';
import { formPage } from '../../components/page-imports';
import { Changes, filledMembers } from '../../models/changes';
import { CondoContact } from '../../models/contact';
import { Actions } from '../../navigation/actions';
import { Here } from '../../navigation/here';
import { thisPage } from '../../navigation/this-page';
import { CondoContactService } from '../../services/condo-contact.service';
import { digitsAndStars } from '../../util/digits';
import { formatPhone } from '../../util/phones';
import { validEmail } from '../../util/validators';
import { FirstEntry } from './first-entry';

/** Such a value is not sent, so it is not validated either. */
const isEmptyOrMasked = (text: string) => !text || text.includes('*');

/** Creates a supplier, or shows one, which can be edited after a tap on "Editar". */
@Component({
  selector: 'create-supplier-page',
  templateUrl: './create-supplier.page.html',
  imports: [formPage],
})
export class CreateSupplierPage {
  readonly supplier = input<CondoContact>();
  /** Whether it was saved. */
  readonly page = thisPage<boolean>();

  protected readonly here = inject(Here);
  private readonly contacts = inject(CondoContactService);
  private readonly actions = inject(Actions);
  private readonly changes = new Changes();

  /**
   * A given supplier opens for viewing, a new one for editing. The signal can still be set by
   * hand, until another supplier is given.
   */
  protected readonly viewing = linkedSignal(() => !!this.supplier());
  protected readonly picture = linkedSignal(() => this.supplier()?.picture ?? null);
  protected readonly phones = new FirstEntry(this.supplier, 'phones');
  protected readonly emails = new FirstEntry(this.supplier, 'emails');
  protected readonly draft = form(
    linkedSignal(() => {
      // An empty contact supplies the defaults of a new supplier. Phone and email get their own,
      // since the fields need a text.
      const { firstName, lastName, company, phone = '', email = '' } = this.supplier() ?? new CondoContact();
      return { firstName, lastName, company, phone: formatPhone(phone), email };
    }),
    path => {
      // The first rule locks the whole form while viewing. The next two can keep phone or email
      // locked after editing has begun.
      readonly(path, { when: () => this.viewing() });
      readonly(path.phone, { when: () => this.phones.locked() });
      readonly(path.email, { when: () => this.emails.locked() });
      must(path.firstName, name => name.length >= 2, '* Nome é obrigatório e deve ter mais de 2 caracteres');
      must(
        path.lastName,
        name => name.length >= 2,
        '* Sobrenome é obrigatório e deve ter mais de 2 caracteres',
      );
      // The length is that of the formatted text, punctuation included, because the draft holds
      // the phone as `formatPhone` returns it.
      must(path.phone, phone => isEmptyOrMasked(phone) || phone.length >= 13, '* Preencha o número completo');
      must(path.email, email => isEmptyOrMasked(email) || validEmail(email), '* Email inválido.');
    },
  );

  protected readonly realPhone = async () => formatPhone(await this.phones.reveal());

  protected async save() {
    const stored = this.supplier();
    const saved = await this.actions.run({
      loading: 'Registrando...',
      send: async step => {
        // Awaited inside `send`, so that a failure to build the lists is handled by `run` like a
        // failed request.
        const body = await this.body();
        const { firstName, lastName, type } = body;
        const { condoId } = this.here;
        if (!stored) return step(() => this.contacts.createCondoContact(condoId, filledMembers(body)));
        // The comparison needs the same shape on both sides: `body` has whole lists of phones and
        // emails, so the opened supplier gets its lists from the same `FirstEntry` objects.
        const opened = { ...stored, phones: this.phones.storedList(), emails: this.emails.storedList() };
        // Names and type go along with every update, even when unchanged. `changes` is spread
        // last, so its members win.
        return this.changes.save(body, opened, changes =>
          step(() =>
            this.contacts.updateCondoContact(condoId, stored._id, { firstName, lastName, type, ...changes }),
          ),
        );
      },
      failure: {
        title: 'Ops...',
        subtitle: `Não foi possível ${stored ? 'atualizar' : 'criar'} o fornecedor.`,
        button: 'OK',
      },
    });
    if (saved) await this.page.close(true);
  }

  private async body() {
    const { firstName, lastName, company, phone, email } = this.draft().value();
    // The phone is stripped of its formatting before it is put into its list; the email needs no
    // such step.
    const [phones, emails] = await Promise.all([
      this.phones.listToSave(digitsAndStars(phone)),
      this.emails.listToSave(email),
    ]);
    return {
      firstName,
      lastName,
      phones,
      emails,
      company,
      type: 'SUPPLIER',
      picture: this.picture()?._id,
    };
  }
}
