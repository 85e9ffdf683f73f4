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

/** A question to everybody. Once it stands, its choices and the way of counting can't be changed. */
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
      const when = () => !!this.occurrence();
      mustBeFilled(path.voteType, '* Tipo da votação é obrigatório');
      disabled(path.voteType, { when });
      disabled(path.defaulterCanVote, { when });
      readonly(path.choices, { when });
    },
  );
  protected readonly draft = new OccurrenceDraft({
    type: 'VOTING',
    occurrence: this.occurrence,
    created: 'Enquete criada com sucesso',
    more: () => this.rest(),
    // The choices go back with their voters, and people have gone on voting since the list was loaded.
    asItStands: now => ({ votes: now.isVotingType() ? now.votes : undefined }),
  });

  protected readonly newChoice = (typed: string) => {
    const { choices } = this.voting().value();
    if (choices.every(text => text.toLowerCase() !== typed.toLowerCase())) return typed;
    return void this.dialogs.alert({ title: 'Erro', message: 'Esta alternativa já existe.' });
  };

  private rest() {
    const { voteType, defaulterCanVote, endDay, choices } = this.voting().value();
    if (!voteType) return void this.voting.voteType().markAsTouched();
    if (choices.length < 2)
      return void this.dialogs.toast('Adicione ao menos 2 alternativas', { duration: 3000 });
    const edited = this.occurrence();
    const until =
      edited && !this.voting.endDay().dirty() ? dayjs(edited.votingUntil) : dayjs(endDay).endOf('day');
    const from = dayjs(edited?.votingFrom ?? this.today);
    return {
      votingFrom: (until.isBefore(from) ? until : from).toISOString(),
      votingUntil: until.toISOString(),
      voteType,
      votes: choices.map(text => ({ text })),
      defaulterCanVote: voteType === 'RESIDENCE' ? defaulterCanVote : undefined,
    };
  }
}
