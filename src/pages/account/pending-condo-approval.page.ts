import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { form, submit } from '@angular/forms/signals';
import { add, exitOutline, homeOutline, personOutline } from 'ionicons/icons';
import { mustBeFilled } from '../../components/forms/must';
import { SelectField } from '../../components/forms/select-field';
import { plainPage } from '../../components/page-imports';
import { UnitPicker } from '../../components/units/unit-picker';
import { Condo } from '../../models/condo';
import { Notification } from '../../models/notification';
import { sameId, withChanges } from '../../models/read';
import { asUnit, Residence } from '../../models/residence';
import { User } from '../../models/user';
import { Actions } from '../../navigation/actions';
import { Dialogs } from '../../navigation/dialogs';
import { PageNavigator } from '../../navigation/page-navigator';
import { SessionFlow } from '../../navigation/session-flow';
import { withTimeout } from '../../services/http/timeout';
import { PushNotificationService } from '../../services/push-notification.service';
import { SessionService } from '../../services/session.service';
import { UserService } from '../../services/user.service';

/** Shown to a new user until the administration approves the access. Meanwhile the user can request a unit. */
@Component({
  selector: 'pending-condo-approval-page',
  templateUrl: './pending-condo-approval.page.html',
  styles: 'item-card img[cover].none { padding: 24px; object-fit: contain; }',
  imports: [plainPage, SelectField],
})
export class PendingCondoApprovalPage {
  readonly condo = input(new Condo());
  readonly user = input(new User());

  private readonly session = inject(SessionService);
  private readonly users = inject(UserService);
  private readonly push = inject(PushNotificationService);
  private readonly pages = inject(PageNavigator);
  private readonly sessionFlow = inject(SessionFlow);
  private readonly dialogs = inject(Dialogs);
  private readonly units = new UnitPicker();

  protected readonly actions = inject(Actions);
  protected readonly icons = { add, exitOutline, homeOutline, personOutline };
  protected readonly imageSrc = computed(() => this.condo().pictures[0]?.url);
  protected readonly hasResidenceRequester = computed(() =>
    sameId(this.session.user()?.residenceRequester?.condo, this.condo()),
  );
  protected readonly residenceRequest = signal<Residence | undefined>(undefined);
  protected readonly roleRequest = form(signal(''), role => mustBeFilled(role, '* Função é obrigatória'));
  protected readonly RESIDENCE_ROLES = computed(() => {
    const resident = this.condo().label('resident');
    return [
      { value: 'OWNER_AND_RESIDENT', text: `Proprietário e ${resident}` },
      { value: 'OWNER_ONLY', text: 'Somente proprietário' },
      { value: 'RESIDENT_ONLY', text: `Somente ${resident}` },
    ];
  });
  /** False while another page is open over this one, which an approval must not interrupt. */
  private isActive = true;
  /** An approval that came while the page was not active. It is followed when the user comes back. */
  private missedApproval?: Notification;

  constructor() {
    this.push.approvals.pipe(takeUntilDestroyed()).subscribe(approval => {
      if (this.isActive) void this.enterApp(approval);
      else this.missedApproval = approval;
    });
  }

  ionViewDidEnter() {
    this.isActive = true;
    if (this.missedApproval) void this.enterApp(this.missedApproval);
  }

  ionViewWillLeave() {
    this.isActive = false;
  }

  protected addCondo() {
    void this.pages.push('SignUpStepTwoPage', { user: this.user() });
  }

  protected async logOut() {
    const sure = await this.dialogs.confirm({
      title: 'Sair',
      message: `Saindo você não será notificado quando for aceito no(a) ${this.condo().label('condo')}. Deseja realmente sair?`,
    });
    if (sure) await this.sessionFlow.logOut();
  }

  protected async pickerResidence() {
    const picked = await this.units.one({
      canGetResidencesWithoutCondoUser: true,
      condoIdParam: this.condo()._id,
    });
    if (picked) this.setResidence(picked);
  }

  protected removeResidence() {
    this.setResidence(undefined);
  }

  protected requestResidenceAndRoleInCondo() {
    return submit(this.roleRequest, async () => {
      const condo = this.condo();
      const residence = this.residenceRequest();
      const user = this.session.user();
      if (!residence || !user) return;
      const role = this.roleRequest().value();
      const body = { residence: residence._id, role, condo: condo._id };
      const sent = await this.actions.run({
        loading: true,
        ignoreServiceMessage: true,
        send: () => this.users.updateUser(user._id, { residenceRequester: body }),
        successAlert: {
          title: 'Solicitação realizada',
          message: `Sua solicitação de ${condo.label('residence')} foi encaminhada para a administração do(a) ${condo.label('condo')} ${condo.name} e estará sujeita a análise`,
        },
        failure: {
          title: 'Erro ao encaminhar solicitação',
          message: `Não foi possível encaminhar sua solicitação no(a) ${condo.label('condo')}. Tente novamente!`,
        },
      });
      // Read again: the user may have been fetched, or have logged out, during the request.
      const currentUser = this.session.user();
      if (!sent || !currentUser) return;
      const residenceRequester = { ...body, residence: asUnit(residence) };
      this.session.setUser(withChanges<User>(currentUser, { residenceRequester }));
    });
  }

  /** The role belongs to the unit, so it has to be selected again. */
  private setResidence(residence: Residence | undefined) {
    this.residenceRequest.set(residence);
    this.roleRequest().reset('');
  }

  private async enterApp(approval: Notification) {
    this.missedApproval = undefined;
    const hideLoading = await this.dialogs.showLoading('Entrando...');
    this.push.readNotifications([approval._id]);
    try {
      const user = await withTimeout(() => this.users.getMe());
      // The back button closes the loading overlay, so the user may have left the page meanwhile.
      if (this.isActive) await this.sessionFlow.openApp(user);
      else this.missedApproval = approval;
      await hideLoading();
    } catch {
      await hideLoading();
      if (!this.isActive) {
        this.missedApproval = approval;
        return;
      }
      await this.dialogs.alert({
        title: 'Parabéns!',
        message: `Você acabou de ser aprovado(a) no(a) ${this.condo().label('condo')}, porém não foi possível atualizar seus dados. Entre novamente para continuar.`,
      });
      await this.sessionFlow.logOut();
    }
  }
}
