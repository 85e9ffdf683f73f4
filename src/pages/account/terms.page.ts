import { Component, computed, ElementRef, inject, input, linkedSignal, signal } from '@angular/core';
import { close } from 'ionicons/icons';
import { plainPage } from '../../components/page-imports';
import { FormattedText } from '../../components/text/formatted-text';
import { Dialogs } from '../../navigation/dialogs';
import { thisPage } from '../../navigation/this-page';
import { withTimeout } from '../../services/http/timeout';
import { AcceptedTermsService, UseTerms } from '../../services/terms.service';

/** The terms of use, to read or to accept. Closes with 'LOGOUT' when the user refuses them. */
@Component({
  selector: 'use-terms-modal',
  templateUrl: './terms.page.html',
  imports: [plainPage, FormattedText],
})
export class UseTermsModal {
  readonly useTerms = input<UseTerms>();
  readonly readOnlyMode = input(false);
  /** The text shown first: 'SERVICE' or 'PRIVACY'. */
  readonly segment = input('SERVICE');

  readonly page = thisPage<'LOGOUT'>();
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly acceptedTerms = inject(AcceptedTermsService);
  private readonly dialogs = inject(Dialogs);

  protected readonly texts = [
    { value: 'SERVICE', text: 'Termos de Serviço' },
    { value: 'PRIVACY', text: 'Termos de Privacidade' },
  ] as const;
  protected readonly selectedText = linkedSignal(() =>
    this.segment() === 'PRIVACY' ? 'PRIVACY' : 'SERVICE',
  );
  protected readonly text = computed(() => {
    const terms = this.useTerms();
    return (this.selectedText() === 'PRIVACY' ? terms?.privacyPolicyText : terms?.useTermsText) ?? '';
  });
  protected readonly sending = signal(false);
  protected readonly icons = { close };

  /** The back button asks as the close button does: the terms must not close without an answer. */
  ionViewWillEnter() {
    const modal = this.element.closest('ion-modal');
    if (!modal || this.readOnlyMode()) return;
    modal.canDismiss = async (_, role) => {
      if (role === 'backdrop') void this.dismiss();
      return role !== 'backdrop';
    };
  }

  /** If it fails, the terms stay open, so that the user can try again. */
  protected async agree() {
    this.sending.set(true);
    const accept = () => this.acceptedTerms.acceptUseTerms(this.useTerms()?._id ?? '');
    await withTimeout(accept, { timeoutMs: 30_000 }).then(
      () => this.page.close(),
      () => undefined,
    );
    this.sending.set(false);
  }

  protected async dismiss() {
    if (this.readOnlyMode()) return this.page.close();
    const refused = await this.dialogs.confirm({
      title: 'Você term certeza?',
      subtitle: 'Ao discordar você será automaticamente deslogado',
      destructive: true,
    });
    if (refused) await this.page.close('LOGOUT');
  }
}
