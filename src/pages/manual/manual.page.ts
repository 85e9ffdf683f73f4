/*
 * Shows the manual, either as categories that open one at a time or as the questions that match a
 * search term. The catalogue is built once, when the page is created, and two signals hold the
 * rest of the state: the open category and the search term. The results are derived from the term.
 * Fields are initialised from top to bottom, so the injected services must stay above the manual,
 * and the manual above what reads it.
 */
import { NgTemplateOutlet } from '@angular/common';
import { afterNextRender, Component, computed, inject, Injector, signal } from '@angular/core';
import { chevronDown, chevronForward } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { Here } from '../../navigation/here';
import { PageNavigator } from '../../navigation/page-navigator';
import { isIosPlatform } from '../../platform/platform';
import { instanciateQuestions } from './catalogue';
import { search, shouldHighlightWord } from './search';
import { TutorialCategory } from './tutorial';

/** The app's manual: its questions by category, or those that match the search. */
@Component({
  selector: 'faq-page',
  templateUrl: './manual.page.html',
  imports: [plainPage, NgTemplateOutlet],
  styles: `
    /* Looks like an item-row's own heading, which can't hold a button or marked words. */
    item-row button.bare.heading {
      margin: 0;
      font-size: var(--text-m);
      line-height: 1.3;
    }

    section {
      scroll-margin: 16px;
    }

    mark {
      border-radius: 3px;
      background: var(--brand);
      color: var(--on-brand);
    }
  `,
})
export class FaqPage {
  protected readonly pages = inject(PageNavigator);
  private readonly here = inject(Here);
  /**
   * Kept for toggleItem, which runs on an event, outside the injection context that
   * afterNextRender otherwise needs.
   */
  private readonly injector = inject(Injector);

  /**
   * The user and the condominium are read once, so a change of either while the page exists
   * doesn't alter the texts.
   */
  protected readonly manual = instanciateQuestions({ user: this.here.user(), condo: this.here.condo() });
  /**
   * The general questions start open. at(0) also gives the signal a type that admits undefined,
   * which toggleItem uses when everything is closed.
   */
  protected readonly expanded = signal(this.manual.tutorialList.at(0));
  protected readonly searchTerm = signal('');
  /**
   * Recomputed when the term changes and cached in between, so reading it repeatedly in the
   * template doesn't repeat the search.
   */
  protected readonly filteredQuestions = computed(() => search(this.manual.allQuestions, this.searchTerm()));
  /**
   * A template sees only members of its class, so the imported function needs this field.
   */
  protected readonly shouldHighlightWord = shouldHighlightWord;
  protected readonly isIosPlatform = isIosPlatform();
  protected readonly icons = { chevronDown, chevronForward };

  protected toggleItem(category: TutorialCategory, { target }: Event) {
    // Opening one category closes the other, and a second tap on the open one leaves none. The
    // comparison is by identity, which works because the categories are built only once.
    this.expanded.update(open => (open === category ? undefined : category));
    // If a category above has closed, this one has moved up, maybe out of sight.
    afterNextRender(() => (target as Element).closest('section')?.scrollIntoView({ block: 'nearest' }), {
      injector: this.injector,
    });
  }
}
