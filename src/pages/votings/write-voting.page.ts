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
import { addToDay, dayOf } from '../../util/days';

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

  protected readonly today = dayOf();
  protected readonly lastDay = addToDay(this.today, 5, 'year');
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
        endDay: edited ? dayOf(edited.votingUntil) : addToDay(this.today, 1, 'month'),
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
    // The choices contain the votes, and people may have voted since the list was loaded: send back the current ones.
    unchangedFields: now => ({ votes: now.isVotingType() ? now.votes : undefined }),
  });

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
    const keepsEnd = edited && !this.voting.endDay().dirty();
    const until = keepsEnd ? dayjs(edited.votingUntil) : dayjs(endDay).endOf('day');
    const from = dayjs(edited?.votingFrom ?? this.today);
    return {
      // A voting can't begin after its end.
      votingFrom: (until.isBefore(from) ? until : from).toISOString(),
      votingUntil: until.toISOString(),
      voteType,
      votes: choices.map(text => ({ text })),
      defaulterCanVote: voteType === 'RESIDENCE' ? defaulterCanVote : undefined,
    };
  }
}
