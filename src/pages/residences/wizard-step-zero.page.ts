/*
 * Gives a new condominium's creator two ways on: "NÂO" makes the dashboard the root page, and
 * "SIM" opens step one of the apartment wizard. It keeps no state of its own and sends no request.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { checkmarkCircle } from 'ionicons/icons';
import { uiComponents } from '../../components/page-imports';
import { PageNavigator } from '../../navigation/page-navigator';

/** Shown after somebody has created a condominium of apartments during sign-up. Offers to create the apartments now. */
@Component({
  selector: 'residence-wizard-step-zero-page',
  imports: [IonContent, uiComponents],
  template: `
    <ion-content>
      <div class="message stack centered">
        <ion-icon class="toned" data-tone="success" [icon]="checkmarkCircle" aria-hidden="true" />
        <h1>Condomínio criado com sucesso!</h1>
        <p>Deseja cadastrar os apartamentos agora?</p>
        <div class="pair">
          <ion-button fill="outline" (click)="goToFeed()">NÂO</ion-button>
          <ion-button (click)="goToResidenceCreation()">SIM</ion-button>
        </div>
      </div>
    </ion-content>
  `,
  styles: `
    .message {
      justify-content: center;
      max-width: 28rem;
      min-height: 100%;
      margin: auto;
      padding: 24px;
    }
    ion-icon {
      font-size: 112px;
    }
    h1 {
      margin: 0;
      font-size: var(--text-xl);
      font-weight: 600;
    }
    .pair {
      align-self: stretch;
      margin-top: 24px;
    }
  `,
})
export class ResidenceWizardStepZeroPage {
  private readonly pages = inject(PageNavigator);

  /**
   * The template can reach only members of the class, so the imported icon is exposed here.
   */
  protected readonly checkmarkCircle = checkmarkCircle;

  protected goToFeed() {
    return this.pages.setRoot('DashboardPage');
  }

  /**
   * The signup flag travels from step one through step two to step three, which then creates the
   * apartments without asking for confirmation. Without it, step one would fall back to false and
   * the question would appear.
   */
  protected goToResidenceCreation() {
    return this.pages.push('ResidenceWizardStepOnePage', { signup: true });
  }
}
