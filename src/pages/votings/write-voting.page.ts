import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { disabled, form, readonly } from '@angular/forms/signals';
import { mustBeFilled } from '../../components/forms/must';
import { OccurrenceDraft } from '../../components/occurrences/occurrence-draft';
import { formPage } from '../../components/page-imports';
import { SeparatorComponent } from '../../components/ui/separator';
import { VotingOccurrence } from '../../models/occurrence';
import { Dialogs } from '../../navigation/dialogs';
import { Here } from '../../navigation/here';
import { dayjs } from '../../util/dates';
import { addToDay, dateToSave, dayOf, midnightOf } from '../../util/days';

/** The form for a voting. Once created, its choices and the way of counting the votes can't be changed. */
@Component({
  selector: 'voting-occurrence-page',
  templateUrl: './write-voting.page.html',
  imports: [formPage, SeparatorComponent],
})
export class VotingOccurrencePage {
  readonly occurrence = input<VotingOccurrence>();

  private readonly here = inject(Here);
  private readonly dialogs = inject(Dialogs);

  protected readonly lastDay = addToDay(dayOf(), 5, 'year');
  protected readonly voteTypes = computed(() => [
    { value: 'USER', text: 'Pessoa' },
    { value: 'RESIDENCE', text: this.here.label('residence', { capital: true }) },
  ]);
  protected readonly voting = form(
    linkedSignal(() => {
      const edited = this.occurrence();
      return {
        voteType: String(edited?.voteType ?? ''),
        defaulterCanVote: edited?.defaulterCanVote ?? true,
        endDay: edited ? dayOf(edited.votingUntil) : addToDay(dayOf(), 1, 'month'),
        choices: edited?.votes.map(({ text }) => text) ?? [],
      };
    }),
    path => {
      const isEditing = () => !!this.occurrence();
      mustBeFilled(path.voteType, '* Tipo da votação é obrigatório');
      disabled(path.voteType, { when: isEditing });
      disabled(path.defaulterCanVote, { when: isEditing });
      readonly(path.choices, { when: isEditing });
    },
  );
  protected readonly draft = new OccurrenceDraft({
    type: 'VOTING',
    occurrence: this.occurrence,
    created: 'Enquete criada com sucesso',
    more: () => this.votingFields(),
  });

  protected get today() {
    return dayOf();
  }

  /** The typed text, or nothing if it is a choice already. */
  protected readonly newChoice = (typed: string): string | undefined => {
    const { choices } = this.voting().value();
    const exists = choices.some(choice => choice.toLowerCase() === typed.toLowerCase());
    if (!exists) return typed;
    void this.dialogs.alert({ title: 'Erro', message: 'Esta alternativa já existe.' });
    return undefined;
  };

  /** What only votings have. Nothing while something is missing, which the user is told. */
  private votingFields() {
    const { voteType, defaulterCanVote, endDay, choices } = this.voting().value();
    if (!voteType) {
      this.voting.voteType().markAsTouched();
      return undefined;
    }
    if (choices.length < 2) {
      void this.dialogs.toast('Adicione ao menos 2 alternativas', { duration: 3000 });
      return undefined;
    }
    const edited = this.occurrence();
    const votingUntil = dateToSave(endDay, edited?.votingUntil, {
      changed: day => dayjs(day).endOf('day').toISOString(),
    });
    const from = edited?.votingFrom ?? midnightOf(dayOf());
    const period = {
      // A voting can't begin after its end.
      votingFrom: dayjs(votingUntil).isBefore(from) ? votingUntil : from,
      votingUntil,
    };
    // The stored choices contain the votes.
    if (edited) return period;
    return {
      ...period,
      voteType,
      votes: choices.map(text => ({ text })),
      defaulterCanVote: voteType === 'RESIDENCE' ? defaulterCanVote : undefined,
    };
  }
}
