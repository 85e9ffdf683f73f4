/*
 * Finds out whether the active terms of use still lack the user's acceptance and, if so, leads
 * through the dialogs that end in reading them or logging out. `run` starts it: `missingTerms`
 * makes up to two requests, and only terms that it returns open the first alert. From there each
 * answer picks the next step.
 */
import { inject, Injectable } from '@angular/core';
import { LatestLoad } from '../../components/lists/latest-load';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow } from '../../navigation/session-flow';
import { AcceptedTermsService, UseTerms, UseTermsService } from '../../services/terms.service';

/** Asks users who haven't accepted the current terms of use to accept them or to log out. Provided by the page that asks. */
@Injectable()
export class UseTermsCheck {
  private readonly terms = inject(UseTermsService);
  private readonly acceptedTerms = inject(AcceptedTermsService);
  private readonly dialogs = inject(Dialogs);
  private readonly pages = inject(PageNavigator);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly loads = new LatestLoad({ retries: 3 });

  /** When the service doesn't answer, the user isn't asked. */
  async run(): Promise<void> {
    const missing = await this.missingTerms().catch(() => undefined);
    if (missing) await this.showUseTermsAlert(missing);
  }

  private async missingTerms(): Promise<UseTerms | undefined> {
    const active = await this.loads.run(() => this.terms.getActive());
    // Terms that are absent or not enabled end the check here, without the second request.
    if (!active?.value.enabled) return undefined;
    const answer = await this.loads.run(() => this.acceptedTerms.checkUseTerms());
    // Only an explicit false counts as not accepted; a missing answer leaves the user alone.
    return answer?.value.accepted === false ? active.value : undefined;
  }

  private async showUseTermsAlert(useTerms: UseTerms) {
    const willRead = await this.dialogs.confirm({
      title: 'Termos de uso e privacidade',
      subtitle: 'Para continuar utilizando o aplicativo é necessário aceitar os termos de uso.',
      yes: 'Checar Termos',
      no: 'Discordar',
      closable: false,
    });
    if (willRead) await this.showUseTermsModal(useTerms);
    // The strict comparison separates "Discordar" from a dialog that ends without an answer, which
    // leads nowhere.
    if (willRead === false) await this.showEnsureUserIntentAlert(useTerms);
  }

  private async showEnsureUserIntentAlert(useTerms: UseTerms) {
    const refuses = await this.dialogs.confirm({
      title: 'Você tem certeza?',
      subtitle: 'Ao discordar você será automaticamente deslogado.',
      destructive: true,
    });
    if (refuses) await this.sessionFlow.logOut();
    // Whoever takes back the refusal goes straight to the terms, without the first alert again.
    if (refuses === false) await this.showUseTermsModal(useTerms);
  }

  private async showUseTermsModal(useTerms: UseTerms) {
    const result = await this.pages.openModal('UseTermsModal', { useTerms });
    if (result === 'LOGOUT') await this.sessionFlow.logOut();
  }
}
