/*
 * Maps page names to rows that say how to get a component and, for many of them, under which
 * segment it is addressed. Most rows hold a function that imports the page's module when it is
 * called, so listing a page here doesn't load it; LoginPage is imported statically instead. Rows
 * refer to each other by key through listedBy and history, and callers such as the password reset
 * link use the same keys. The declaration at the end passes the type of the table to the
 * page-table module, so that the exact names are known there.
 */
import { PageRow } from '../navigation/page-table';
import { LoginPage } from '../pages/account/login.page';

/** Every page that can be opened by name, with the file that contains it. `PageRow` explains the members. */
export const pages = {
  // account
  AboutPage: {
    segment: 'about',
    // import() gives a promise of the whole module, and then picks the one class out of it. The
    // path is a literal because a bundler has to read it in the source to make a separate chunk of
    // the file. When the module can't be fetched, the promise rejects, and whoever called load has
    // to deal with that.
    load: () => import('../pages/account/about.page').then(file => file.AboutPage),
  },
  LoginPage: {
    segment: 'login',
    // Part of the first download, since it is the first page and most others share its components.
    load: async () => LoginPage,
    listedBy: 'DashboardPage',
  },
  UseTermsModal: {
    segment: 'use-terms-modal',
    // The key matches the class, not the file: UseTermsModal comes from terms.page. Moving or
    // renaming the file touches only this path, while a new key also has to reach the callers and
    // the rows that name it.
    load: () => import('../pages/account/terms.page').then(file => file.UseTermsModal),
    listedBy: 'DashboardPage',
  },
  SettingsPage: {
    segment: 'settings',
    // NotificationConfigModal names this row in its listedBy, so a new key here has to be carried
    // over there.
    load: () => import('../pages/account/settings.page').then(file => file.SettingsPage),
  },
  NotificationConfigModal: {
    segment: 'notification.config',
    // Segments come with dots, as here, or with hyphens, as in use-terms-modal. Evening them out
    // would change addresses, so a new style is for new rows only.
    load: () =>
      import('../pages/account/notification-settings.page').then(file => file.NotificationConfigModal),
    listedBy: 'SettingsPage',
  },
  UserPage: {
    segment: 'user',
    // UserPage is kept in profile.page; this row is the quickest way from the page name to its
    // source.
    load: () => import('../pages/account/profile.page').then(file => file.UserPage),
  },
  SignUpStepOnePage: {
    segment: 'signup.stepone',
    // The two sign-up steps are separate modules with separate rows, so loading the first doesn't
    // load the second unless the first imports it.
    load: () => import('../pages/account/sign-up-step-one.page').then(file => file.SignUpStepOnePage),
    listedBy: 'DashboardPage',
  },
  SignUpStepTwoPage: {
    segment: 'signup.steptwo',
    // Both steps name DashboardPage in listedBy, and neither names the other, so their order isn't
    // recorded in this table.
    load: () => import('../pages/account/sign-up-step-two.page').then(file => file.SignUpStepTwoPage),
    listedBy: 'DashboardPage',
  },
  WelcomePage: {
    segment: 'welcome',
    // A static import of this file in code that runs at start-up would pull it into the first
    // download and undo the split that import() brings.
    load: () => import('../pages/account/welcome.page').then(file => file.WelcomePage),
    listedBy: 'DashboardPage',
  },
  PendingCondoApprovalPage: {
    // The row has no segment and no listedBy: load alone is enough for a row to satisfy PageRow.
    load: () =>
      import('../pages/account/pending-condo-approval.page').then(file => file.PendingCondoApprovalPage),
  },
  ResetPasswordPage: {
    // Links opens this page by its key and hands it activationKey as a parameter, so both names
    // have to stay in step with that call. The mailed address isn't matched against a segment
    // here; Links takes it apart with its own pattern.
    load: () => import('../pages/account/reset-password.page').then(file => file.ResetPasswordPage),
  },
  ChangePasswordPage: {
    // Not to be confused with ResetPasswordPage, the row above, which is the one that the mailed
    // link opens with an activation key.
    load: () => import('../pages/account/change-password.page').then(file => file.ChangePasswordPage),
  },

  // home
  DashboardPage: {
    segment: 'dashboard',
    // Nine rows name this page in listedBy, among them LoginPage, the sign-up steps,
    // MediaPlayerPage and SignatureModal, which makes it the key with the most references in the
    // table. followsSession is set only here and on CondoListPage.
    load: () => import('../pages/home/dashboard.page').then(file => file.DashboardPage),
    followsSession: true,
  },
  NotificationsPopover: {
    segment: 'notifications.popover',
    // The class is a popover but its row is built like that of a full page; the table itself draws
    // no line between pages, modals and popovers.
    load: () => import('../pages/home/notifications.page').then(file => file.NotificationsPopover),
    listedBy: 'DashboardPage',
  },

  // occurrences
  AdvicesPage: {
    segment: 'advices',
    // AdvicesPage comes from notices.page. CommentModalPage, EditCommentComponent and LikersModal
    // name it in listedBy.
    load: () => import('../pages/occurrences/notices.page').then(file => file.AdvicesPage),
  },
  CloseOccurrenceComponent: {
    segment: 'close-occurrence',
    // The class is taken by its exported name, not as a default export, so the compiler reports
    // this line when the class is renamed in its file and not here.
    load: () =>
      import('../pages/occurrences/close-occurrence.page').then(file => file.CloseOccurrenceComponent),
    listedBy: 'PrivatesPage',
  },
  CommentModalPage: {
    segment: 'modal-comment',
    // The segment puts the words the other way round from the key: modal-comment belongs to
    // CommentModalPage. Neither is derived from the other, so both have to be written out.
    load: () => import('../pages/occurrences/comments.page').then(file => file.CommentModalPage),
    listedBy: 'AdvicesPage',
  },
  EditCommentComponent: {
    segment: 'edit-comment',
    // Though this component edits comments, it names AdvicesPage in listedBy and not
    // CommentModalPage, just as the comments modal itself does.
    load: () => import('../pages/occurrences/edit-comment.page').then(file => file.EditCommentComponent),
    listedBy: 'AdvicesPage',
  },
  LikersModal: {
    segment: 'modal.likers',
    // A third spelling of a modal's segment, with a dot, beside modal-comment and use-terms-modal.
    // Code that looks for modals can't rely on a common prefix.
    load: () => import('../pages/occurrences/likers.page').then(file => file.LikersModal),
    listedBy: 'AdvicesPage',
  },
  ShowDataViews: {
    segment: 'show-data-views',
    // ShowDataViews is found in view-log.page, and its listedBy is PrivatesPage, unlike the rows
    // before it, which name AdvicesPage.
    load: () => import('../pages/occurrences/view-log.page').then(file => file.ShowDataViews),
    listedBy: 'PrivatesPage',
  },
  AdviceOccurrencePage: {
    segment: 'advice.occurrence',
    // This is the page for writing a notice, while AdvicesPage, from notices.page, is a row of its
    // own. The keys differ in more than the ending, so take care which of them a caller needs.
    load: () => import('../pages/occurrences/write-notice.page').then(file => file.AdviceOccurrencePage),
  },
  PrivateOccurrencePage: {
    segment: 'private.occurrence',
    // The segment private.occurrence differs from privates, which belongs to PrivatesPage; the two
    // pages are loaded from different files as well.
    load: () =>
      import('../pages/occurrences/write-private-report.page').then(file => file.PrivateOccurrencePage),
  },
  PrivatesPage: {
    segment: 'privates',
    // CloseOccurrenceComponent and ShowDataViews both name this key in listedBy.
    load: () => import('../pages/occurrences/private-reports.page').then(file => file.PrivatesPage),
  },
  PublicOccurrencePage: {
    // Unlike its private counterpart this row has no segment, so the two can't be treated alike by
    // code that reads one.
    load: () =>
      import('../pages/occurrences/write-public-report.page').then(file => file.PublicOccurrencePage),
  },

  // residents
  CondoResidentsPage: {
    segment: 'residents',
    // The segment drops the Condo of the key. CondoResidentDetailsPage and ModalResidentPicker
    // name this row in listedBy.
    load: () => import('../pages/residents/residents.page').then(file => file.CondoResidentsPage),
  },
  CondoResidentDetailsPage: {
    segment: 'resident.details',
    // A caller can't derive the segment from the key: CondoResidentDetailsPage has
    // resident.details, without Condo or Page.
    load: () =>
      import('../pages/residents/resident-details.page').then(file => file.CondoResidentDetailsPage),
    listedBy: 'CondoResidentsPage',
  },
  ModalResidentPicker: {
    segment: 'modal-resident-picker',
    // A picker for residents; the one for residences is ResidencePickerModal, which has the word
    // Modal at the other end of its key.
    load: () => import('../pages/residents/resident-picker.page').then(file => file.ModalResidentPicker),
    listedBy: 'CondoResidentsPage',
  },
  ResidencePage: { load: () => import('../pages/residents/own-unit.page').then(file => file.ResidencePage) },
  CreateUserModal: {
    // CreateUserModal has only a load function, in contrast to ModalResidentPicker, which has a
    // segment and a listedBy too.
    load: () => import('../pages/residents/create-user.page').then(file => file.CreateUserModal),
  },

  // residences
  CondoResidencesPage: {
    segment: 'residences',
    // Differs from CondoResidentsPage by a few letters, in the key as in the segment: residences
    // here, residents there. Mixing them up still compiles, since both are valid names.
    load: () => import('../pages/residences/residences.page').then(file => file.CondoResidencesPage),
  },
  ModalResidenceConfig: {
    segment: 'modal-residence-config',
    // Singular: the settings of one residence. The next row has the plural, ModalResidencesConfig,
    // for all of them, and the segments differ by the same single letter.
    load: () => import('../pages/residences/residence-settings.page').then(file => file.ModalResidenceConfig),
    listedBy: 'CondoResidencesPage',
  },
  ModalResidencesConfig: {
    segment: 'modal-residences-config',
    // The plural twin has no listedBy, whereas the singular one names CondoResidencesPage.
    load: () =>
      import('../pages/residences/all-residences-settings.page').then(file => file.ModalResidencesConfig),
  },
  CondoResidenceDetailsPage: {
    // CondoResidenceDetailsPage has no segment, although its counterpart for residents,
    // CondoResidentDetailsPage, has one.
    load: () =>
      import('../pages/residences/residence-details.page').then(file => file.CondoResidenceDetailsPage),
  },
  CreateResidenceModal: {
    // Opened by key only as far as this table goes, since there is no segment to address it by.
    load: () => import('../pages/residences/create-residence.page').then(file => file.CreateResidenceModal),
  },
  ResidencePickerModal: {
    // Because load is a function, building the table runs none of these imports; the cost of
    // another row at start-up is one small object.
    load: () => import('../pages/residences/residence-picker.page').then(file => file.ResidencePickerModal),
  },
  AddNewCondoPage: {
    // AddNewCondoPage comes from create-condo.page in the residences folder, not from the condos
    // folder that holds the other condominium pages.
    load: () => import('../pages/residences/create-condo.page').then(file => file.AddNewCondoPage),
  },
  ResidenceWizardStepZeroPage: {
    // The wizard counts its steps from zero, so its four pages run from StepZero to StepThree, and
    // the last one is the fourth.
    load: () =>
      import('../pages/residences/wizard-step-zero.page').then(file => file.ResidenceWizardStepZeroPage),
  },
  ResidenceWizardStepOnePage: {
    // Each wizard step is a module of its own, so whatever the steps have to share must reach the
    // next one by other means than this table.
    load: () =>
      import('../pages/residences/wizard-step-one.page').then(file => file.ResidenceWizardStepOnePage),
  },
  ResidenceWizardStepTwoPage: {
    // The wizard rows have no history, so the table doesn't say that one step comes after another.
    load: () =>
      import('../pages/residences/wizard-step-two.page').then(file => file.ResidenceWizardStepTwoPage),
  },
  ResidenceWizardStepThreePage: {
    // Adding a fifth step takes a file, a row with its own key, and a caller that opens it by that
    // key; nothing here counts the steps.
    load: () =>
      import('../pages/residences/wizard-step-three.page').then(file => file.ResidenceWizardStepThreePage),
  },

  // visitors
  AccessHistoryModal: {
    // None of the rows in this group has a segment, so in the table they are known by key alone.
    // Giving one a segment adds an address that then has to be kept.
    load: () => import('../pages/visitors/access-history.page').then(file => file.AccessHistoryModal),
  },
  GateAccessListPage: {
    // GateAccessListPage comes from accesses.page, while the similar GateAccessLiberationPage is
    // in the liberations folder.
    load: () => import('../pages/visitors/accesses.page').then(file => file.GateAccessListPage),
  },
  GateNewAccessPage: {
    // Creating an access is a separate row from listing them, and neither refers to the other.
    load: () => import('../pages/visitors/create-access.page').then(file => file.GateNewAccessPage),
  },
  GateVisitorListPage: {
    // The visitors of the gate come from visitors.page; the pickers below, which choose among
    // people, have files of their own.
    load: () => import('../pages/visitors/visitors.page').then(file => file.GateVisitorListPage),
  },
  NewCondoContactPage: {
    // The key speaks of a condo contact and the file of a visitor form, so search for
    // NewCondoContactPage by its key.
    load: () => import('../pages/visitors/visitor-form.page').then(file => file.NewCondoContactPage),
  },
  ContactsPickerPage: {
    // ContactsPickerPage and CondoContactsPickerPage below are different classes from different
    // files. Only the prefix tells them apart, and the compiler accepts either name.
    load: () => import('../pages/visitors/visitors-picker.page').then(file => file.ContactsPickerPage),
  },
  CondoContactsPickerPage: {
    // This picker's file carries the condo- prefix that its key has, whereas ContactsPickerPage is
    // in visitors-picker.page.
    load: () =>
      import('../pages/visitors/condo-contacts-picker.page').then(file => file.CondoContactsPickerPage),
  },
  UserContactCreatorPage: {
    // The word order differs from that of the other creating pages, which start with Create or
    // New, so a search for those prefixes passes this one by.
    load: () => import('../pages/visitors/contact-creator.page').then(file => file.UserContactCreatorPage),
  },
  SelectDuplicatedContactPage: {
    // The callback is wrapped over several lines only because the class name is long; it picks the
    // export just as the shorter rows do.
    load: () =>
      import('../pages/visitors/select-duplicated-contact.page').then(
        file => file.SelectDuplicatedContactPage,
      ),
  },

  // liberations
  AccessLiberationPage: {
    segment: 'access-liberation',
    // Two rows refer to this key in different ways: ResidentAccessLiberationConfig through
    // listedBy, and CreateAccessLiberationPage through history.
    load: () => import('../pages/liberations/liberations.page').then(file => file.AccessLiberationPage),
  },
  GateAccessLiberationPage: {
    segment: 'gate.access.liberation',
    // The gate has its own page for liberations, with its own settings page, and shares neither
    // with AccessLiberationPage.
    load: () =>
      import('../pages/liberations/gate-liberations.page').then(file => file.GateAccessLiberationPage),
  },
  GateAccessLiberationConfig: {
    segment: 'gate.access.liberation.config',
    // Its listedBy is the page of the gate; ResidentAccessLiberationConfig is the counterpart that
    // names AccessLiberationPage.
    load: () =>
      import('../pages/liberations/liberation-settings.page').then(file => file.GateAccessLiberationConfig),
    listedBy: 'GateAccessLiberationPage',
  },
  GenerateQrcodePage: {
    segment: 'generate-qrcode',
    // Found in access-code.page. The segment is written generate-qrcode, in contrast to the
    // scanner's qr-code-scanner, so the two don't share a spelling.
    load: () => import('../pages/liberations/access-code.page').then(file => file.GenerateQrcodePage),
  },
  CreateAccessLiberationPage: {
    segment: 'create-access-liberation',
    // One of two rows with a history, the other being GateNewDeliveryPage. It is an array of keys,
    // here with the single entry AccessLiberationPage, and it is used instead of listedBy: no row
    // has both.
    load: () =>
      import('../pages/liberations/create-liberation.page').then(file => file.CreateAccessLiberationPage),
    history: ['AccessLiberationPage'],
  },
  ResidentAccessLiberationConfig: {
    segment: 'resident-access-liberation-config',
    // The file is default-hours.page, which says more about the content than the Config in the
    // key.
    load: () =>
      import('../pages/liberations/default-hours.page').then(file => file.ResidentAccessLiberationConfig),
    listedBy: 'AccessLiberationPage',
  },
  QRCodeScannerPage: {
    segment: 'qr-code-scanner',
    // Grouped with the liberations, but the file is in the scanner folder. The group comments in
    // this table sort the rows only and have no effect on paths.
    load: () => import('../pages/scanner/scanner.page').then(file => file.QRCodeScannerPage),
  },

  // deliveries
  DeliveriesPage: {
    segment: 'deliveries',
    // Deliveries have a group of their own here, while their files are in the gate folder.
    load: () => import('../pages/gate/deliveries.page').then(file => file.DeliveriesPage),
  },
  DeliveriesTrackingPage: {
    segment: 'deliveries-tracking',
    // Named in listedBy by DeliveriesTrackingHistoryPage, whose segment starts with this one:
    // deliveries-tracking is a prefix of deliveries-tracking-history, so segments have to be
    // compared whole, not by their beginnings.
    load: () => import('../pages/gate/tracking.page').then(file => file.DeliveriesTrackingPage),
  },
  DeliveriesTrackingHistoryPage: {
    segment: 'deliveries-tracking-history',
    // The history in this key is part of a page name and has nothing to do with the history member
    // that two other rows carry.
    load: () =>
      import('../pages/gate/tracking-history.page').then(file => file.DeliveriesTrackingHistoryPage),
    listedBy: 'DeliveriesTrackingPage',
  },
  CloseDeliveryPage: {
    segment: 'close.delivery',
    // Closing a delivery has two rows, this one and CloseQRCodeDeliveryPage, and both name
    // GateDeliveryPage in listedBy.
    load: () => import('../pages/gate/close-delivery.page').then(file => file.CloseDeliveryPage),
    listedBy: 'GateDeliveryPage',
  },
  CloseQRCodeDeliveryPage: {
    segment: 'close.qrcode.delivery',
    // In the segment the words are close.qrcode.delivery, with the code in the middle, so it isn't
    // an extension of close.delivery.
    load: () =>
      import('../pages/gate/close-delivery-by-code.page').then(file => file.CloseQRCodeDeliveryPage),
    listedBy: 'GateDeliveryPage',
  },
  GateDeliveryPage: {
    segment: 'gate.delivery',
    // Four rows depend on this key: the two closing pages and GateDeliveryConfig by listedBy,
    // GateNewDeliveryPage by history. A search for listedBy alone misses the last one.
    load: () => import('../pages/gate/gate-deliveries.page').then(file => file.GateDeliveryPage),
  },
  GateDeliveryConfig: {
    segment: 'gate.delivery.config',
    // Its segment gate.delivery.config begins with gate.delivery, the segment of the page that it
    // names in listedBy.
    load: () => import('../pages/gate/delivery-settings.page').then(file => file.GateDeliveryConfig),
    listedBy: 'GateDeliveryPage',
  },
  GateNewDeliveryPage: {
    segment: 'gate.new.delivery',
    // As with CreateAccessLiberationPage, the page for creating an entry names the list in history
    // rather than in listedBy.
    load: () => import('../pages/gate/create-delivery.page').then(file => file.GateNewDeliveryPage),
    history: ['GateDeliveryPage'],
  },

  // gate
  GateChatListPage: {
    segment: 'gate-chat-list',
    // Only GateChatRoomPage refers to this row. Both come from the chat folder, although they are
    // grouped under the gate.
    load: () => import('../pages/chat/chats.page').then(file => file.GateChatListPage),
  },
  GateChatRoomPage: {
    segment: 'gate-chat-room',
    // ChatMessageInfoModal is also a chat page, yet it has neither a segment nor a listedBy.
    load: () => import('../pages/chat/chat-room.page').then(file => file.GateChatRoomPage),
    listedBy: 'GateChatListPage',
  },
  CloseGenericPage: {
    segment: 'close.generic',
    // CloseGenericPage closes a gate occurrence, going by its file, and names
    // GateOccurrenceListPage in listedBy. The closing pages for deliveries and for private reports
    // are separate rows.
    load: () => import('../pages/gate/close-gate-occurrence.page').then(file => file.CloseGenericPage),
    listedBy: 'GateOccurrenceListPage',
  },
  GateNotebookPage: {
    segment: 'gate.notebook',
    // No other row refers to the notebook, so its key matters only to the code that opens it.
    load: () => import('../pages/gate/notebook.page').then(file => file.GateNotebookPage),
  },
  GateOccurrenceListPage: {
    segment: 'gate.occurrence.list',
    // The segment has three parts split by dots, where the chat list next to it uses hyphens:
    // gate.occurrence.list and gate-chat-list.
    load: () => import('../pages/gate/gate-occurrences.page').then(file => file.GateOccurrenceListPage),
  },
  GateNewOccurrencePage: {
    // No history here, in contrast to GateNewDeliveryPage, the similar page for deliveries.
    load: () => import('../pages/gate/create-gate-occurrence.page').then(file => file.GateNewOccurrencePage),
  },
  ChatMessageInfoModal: {
    // Comes from message-info.page in the chat folder; the key puts Chat in front, which keeps it
    // distinct among all the modals of the table.
    load: () => import('../pages/chat/message-info.page').then(file => file.ChatMessageInfoModal),
  },

  // reservations
  ReservationChecklistComponentPage: {
    segment: 'reservation-checklist-component',
    // The key ends in ComponentPage and the segment keeps component, so dropping Page from a key
    // gives the segment here, though that isn't a rule elsewhere.
    load: () =>
      import('../pages/reservations/checklist.page').then(file => file.ReservationChecklistComponentPage),
    listedBy: 'MyReservationsPage',
  },
  CondoReservationConfigModalPage: {
    segment: 'condo-reservation-config-modal',
    // No listedBy, while the checklist before it names MyReservationsPage.
    load: () =>
      import('../pages/reservations/reservation-settings.page').then(
        file => file.CondoReservationConfigModalPage,
      ),
  },
  CreateLocalPage: {
    segment: 'create.local',
    // A Local in these keys is an area in the file names: create-area.page here and areas.page for
    // the list.
    load: () => import('../pages/reservations/create-area.page').then(file => file.CreateLocalPage),
  },
  LocalsListPage: {
    segment: 'locals.list',
    // LocalsListPage and ReserveLocalPage are different pages, from areas.page and
    // choose-area.page; which one is wanted can't be told from the word Local.
    load: () => import('../pages/reservations/areas.page').then(file => file.LocalsListPage),
  },
  MyReservationsPage: {
    segment: 'my.reservations',
    // ReservationChecklistComponentPage and ReserveLocalPopoverPage name this key in listedBy.
    load: () => import('../pages/reservations/my-reservations.page').then(file => file.MyReservationsPage),
  },
  ReserveLocalPage: {
    segment: 'reserve.local',
    // Its segment reserve.local isn't a prefix of the popover's, which has an extra ve in its
    // first word.
    load: () => import('../pages/reservations/choose-area.page').then(file => file.ReserveLocalPage),
  },
  ReserveLocalPopoverPage: {
    // Misspelt, but addresses that are in use must not change.
    segment: 'reveserve.local.popover',
    // The popover's file, own-bookings-option.page, shares no word with its key, so this row is
    // the link between them.
    load: () =>
      import('../pages/reservations/own-bookings-option.page').then(file => file.ReserveLocalPopoverPage),
    listedBy: 'MyReservationsPage',
  },
  CreateReservationPage: {
    // Creating a reservation has neither a segment nor a history, unlike the creation of a
    // delivery or a liberation.
    load: () =>
      import('../pages/reservations/create-reservation.page').then(file => file.CreateReservationPage),
  },
  ReservationHistoryPage: {
    // Reservation history is an ordinary page here, as tracking history is; the row sets no
    // history member.
    load: () =>
      import('../pages/reservations/reservation-history.page').then(file => file.ReservationHistoryPage),
  },

  // votings
  VotingOccurrencePage: {
    segment: 'voting.occurrence',
    // The page for writing a voting; the list is VotingsPage, and neither refers to the other.
    load: () => import('../pages/votings/write-voting.page').then(file => file.VotingOccurrencePage),
  },
  VotingsPage: {
    segment: 'votings',
    load: () => import('../pages/votings/votings.page').then(file => file.VotingsPage),
  },

  // household
  CondoDependentsPage: {
    segment: 'dependents',
    // DependentDetailsPage and CreateDependentPage name this row in listedBy. The Condo of the key
    // is left out of the segment and of those two keys.
    load: () => import('../pages/household/dependents.page').then(file => file.CondoDependentsPage),
  },
  DependentDetailsPage: {
    segment: 'dependent.details',
    load: () => import('../pages/household/dependent-details.page').then(file => file.DependentDetailsPage),
    listedBy: 'CondoDependentsPage',
  },
  CondoPetsPage: {
    segment: 'pets',
    load: () => import('../pages/household/pets.page').then(file => file.CondoPetsPage),
  },
  CondoVehiclesPage: {
    segment: 'vehicles',
    load: () => import('../pages/household/vehicles.page').then(file => file.CondoVehiclesPage),
  },
  CreateDependentPage: {
    segment: 'create-dependent',
    // Here creating uses listedBy, where deliveries and liberations use history, so the word
    // Create in a key doesn't tell which member its row has.
    load: () => import('../pages/household/create-dependent.page').then(file => file.CreateDependentPage),
    listedBy: 'CondoDependentsPage',
  },
  CreatePetPage: {
    segment: 'create-pet',
    load: () => import('../pages/household/create-pet.page').then(file => file.CreatePetPage),
    listedBy: 'CondoPetsPage',
  },
  CreateVehiclePage: {
    segment: 'create-vehicle',
    load: () => import('../pages/household/create-vehicle.page').then(file => file.CreateVehiclePage),
    listedBy: 'CondoVehiclesPage',
  },
  ModalCreateEmergencyContact: {
    segment: 'modal-create-emergency-contact',
    // In the household folder, yet its listedBy is DashboardPage and not one of the household
    // pages.
    load: () =>
      import('../pages/household/create-emergency-contact.page').then(
        file => file.ModalCreateEmergencyContact,
      ),
    listedBy: 'DashboardPage',
  },

  // condo
  CondoAdminPage: {
    segment: 'condo.admin',
    // Differs from CondoAdminsPage by one letter, and so does the segment, but the pages are
    // unrelated: this one edits the condominium, the other is in staff.page.
    load: () => import('../pages/condos/edit-condo.page').then(file => file.CondoAdminPage),
  },
  CondoAdminsPage: {
    segment: 'condo.admins',
    load: () => import('../pages/condos/staff.page').then(file => file.CondoAdminsPage),
  },
  CondoConfigPage: {
    segment: 'condo.config',
    load: () => import('../pages/condos/condo-settings.page').then(file => file.CondoConfigPage),
  },
  CondoCustomLabelsPage: {
    segment: 'condo.custom-labels',
    load: () => import('../pages/condos/custom-labels.page').then(file => file.CondoCustomLabelsPage),
  },
  CondoUserPage: {
    segment: 'condo.user',
    load: () => import('../pages/condos/condo-details.page').then(file => file.CondoUserPage),
  },
  CondoListPage: {
    segment: 'condo.list',
    // The second of the two rows with followsSession, next to DashboardPage.
    load: () => import('../pages/condos/condos.page').then(file => file.CondoListPage),
    followsSession: true,
  },
  CondoKeysPage: {
    segment: 'keys',
    // BorrowKeyPage, KeyHistoryPage and ReturnKeyPage name this row in listedBy; CreateKeyPage
    // doesn't. Virtual keys have rows of their own further down.
    load: () => import('../pages/keys/keys.page').then(file => file.CondoKeysPage),
  },
  BorrowKeyPage: {
    segment: 'borrow-key',
    load: () => import('../pages/keys/borrow-key.page').then(file => file.BorrowKeyPage),
    listedBy: 'CondoKeysPage',
  },
  CreateKeyPage: {
    segment: 'create-key',
    load: () => import('../pages/keys/create-key.page').then(file => file.CreateKeyPage),
  },
  KeyHistoryPage: {
    segment: 'key-history',
    load: () => import('../pages/keys/key-history.page').then(file => file.KeyHistoryPage),
    listedBy: 'CondoKeysPage',
  },
  ReturnKeyPage: {
    segment: 'return-key',
    load: () => import('../pages/keys/return-key.page').then(file => file.ReturnKeyPage),
    listedBy: 'CondoKeysPage',
  },

  // documents
  DocumentsPage: {
    segment: 'documents',
    load: () => import('../pages/documents/documents.page').then(file => file.DocumentsPage),
  },
  CreateFolderPage: {
    segment: 'create-folder',
    load: () => import('../pages/documents/create-folder.page').then(file => file.CreateFolderPage),
    listedBy: 'DocumentsPage',
  },
  DocumentsDetailsPage: {
    segment: 'documents-details',
    load: () => import('../pages/documents/document-details.page').then(file => file.DocumentsDetailsPage),
    listedBy: 'DocumentsPage',
  },

  // finance
  FinancialPage: {
    segment: 'financial',
    load: () => import('../pages/finance/finance.page').then(file => file.FinancialPage),
  },
  CheckingAccountsPage: {
    segment: 'checking.accounts',
    load: () => import('../pages/finance/checking-accounts.page').then(file => file.CheckingAccountsPage),
  },
  CreateCheckingAccountPage: {
    segment: 'create.checking.account',
    load: () =>
      import('../pages/finance/create-checking-account.page').then(file => file.CreateCheckingAccountPage),
  },
  FinanceReportsPage: {
    segment: 'finance.reports',
    load: () => import('../pages/finance/reports.page').then(file => file.FinanceReportsPage),
  },
  FinanceReportsChartPage: {
    segment: 'finance.reports.chart',
    load: () => import('../pages/finance/chart.page').then(file => file.FinanceReportsChartPage),
    listedBy: 'FinanceReportsPage',
  },
  FinanceSummaryPage: {
    segment: 'finance.summary',
    load: () => import('../pages/finance/summary.page').then(file => file.FinanceSummaryPage),
  },
  FinanceTransactionsPage: {
    segment: 'finance-transactions',
    load: () => import('../pages/finance/transactions.page').then(file => file.FinanceTransactionsPage),
  },
  CreateFinanceTransactionPage: {
    segment: 'create.finance.transaction',
    load: () =>
      import('../pages/finance/create-transaction.page').then(file => file.CreateFinanceTransactionPage),
  },
  FinanceTransactionDetailsPage: {
    segment: 'finance.transaction.details',
    load: () =>
      import('../pages/finance/transaction-details.page').then(file => file.FinanceTransactionDetailsPage),
    listedBy: 'FinanceTransactionsPage',
  },
  SuppliersPage: {
    segment: 'suppliers',
    load: () => import('../pages/finance/suppliers.page').then(file => file.SuppliersPage),
  },
  CustomParamsPickerPage: {
    segment: 'custom.params.picker',
    // The general name hides that the file is category-picker.page; listedBy ties it to
    // FinancialPage.
    load: () => import('../pages/finance/category-picker.page').then(file => file.CustomParamsPickerPage),
    listedBy: 'FinancialPage',
  },
  CreateSupplierPage: {
    load: () => import('../pages/finance/create-supplier.page').then(file => file.CreateSupplierPage),
  },

  // maintenance
  MaintenanceTaskChecklistDetailsPage: {
    segment: 'page-maintenance-task-checklist-details',
    // The only segment that starts with page-. It is part of the address and has to stay.
    load: () =>
      import('../pages/maintenance/checklist-details.page').then(
        file => file.MaintenanceTaskChecklistDetailsPage,
      ),
    listedBy: 'MaintenancePlanPage',
  },
  CreateMaintenanceActionPage: {
    segment: 'create-maintenance-action',
    load: () =>
      import('../pages/maintenance/create-action.page').then(file => file.CreateMaintenanceActionPage),
    listedBy: 'MaintenancePlanPage',
  },
  CreateMaintenancePlanPage: {
    segment: 'create-maintenance-plan',
    load: () => import('../pages/maintenance/create-plan.page').then(file => file.CreateMaintenancePlanPage),
  },
  CreateMaintenanceTaskPage: {
    segment: 'create-maintenance-task',
    load: () => import('../pages/maintenance/create-task.page').then(file => file.CreateMaintenanceTaskPage),
    listedBy: 'MaintenancePlanPage',
  },
  CreateMaintenanceTicketPage: {
    segment: 'create-maintenance-ticket',
    load: () =>
      import('../pages/maintenance/create-ticket.page').then(file => file.CreateMaintenanceTicketPage),
  },
  MaintenanceActionPage: {
    segment: 'maintenance-action',
    load: () => import('../pages/maintenance/actions.page').then(file => file.MaintenanceActionPage),
    listedBy: 'MaintenancePlanPage',
  },
  MaintenanceActionSummaryPage: {
    segment: 'maintenance-action-summary',
    // The summary comes from day-actions.page and, unlike MaintenanceActionPage, doesn't name
    // MaintenancePlanPage.
    load: () =>
      import('../pages/maintenance/day-actions.page').then(file => file.MaintenanceActionSummaryPage),
  },
  MaintenancePlanPage: {
    segment: 'maintenance-plan',
    // Five rows name this key in listedBy, for checklists, actions and tasks; the tickets go with
    // MaintenanceTicketPage instead.
    load: () => import('../pages/maintenance/plans.page').then(file => file.MaintenancePlanPage),
  },
  MaintenanceTaskPage: {
    segment: 'maintenance-task',
    load: () => import('../pages/maintenance/tasks.page').then(file => file.MaintenanceTaskPage),
    listedBy: 'MaintenancePlanPage',
  },
  MaintenanceTicketPage: {
    segment: 'maintenance-ticket',
    load: () => import('../pages/maintenance/tickets.page').then(file => file.MaintenanceTicketPage),
  },
  MaintenanceTicketHistoryPage: {
    segment: 'maintenance-ticket-history',
    load: () =>
      import('../pages/maintenance/ticket-history.page').then(file => file.MaintenanceTicketHistoryPage),
    listedBy: 'MaintenanceTicketPage',
  },
  MaintenanceTicketStatusPage: {
    segment: 'maintenance-ticket-status',
    load: () =>
      import('../pages/maintenance/ticket-status.page').then(file => file.MaintenanceTicketStatusPage),
    listedBy: 'MaintenanceTicketPage',
  },

  // devices
  RequestDevicesPage: {
    segment: 'request.devices',
    load: () => import('../pages/devices/device-requests.page').then(file => file.RequestDevicesPage),
  },
  NewRequestDevicesPage: {
    segment: 'new-request.devices',
    load: () => import('../pages/devices/request-device.page').then(file => file.NewRequestDevicesPage),
  },
  CamerasPage: {
    segment: 'cameras',
    load: () => import('../pages/cameras/cameras.page').then(file => file.CamerasPage),
  },
  CameraDetailPage: {
    segment: 'camera-detail',
    load: () => import('../pages/cameras/camera.page').then(file => file.CameraDetailPage),
    listedBy: 'CamerasPage',
  },
  VirtualKeyListPage: {
    segment: 'virtual-key-list',
    load: () => import('../pages/virtual-keys/virtual-keys.page').then(file => file.VirtualKeyListPage),
  },
  CreateVirtualKeyPage: {
    segment: 'create-virtual-key',
    load: () =>
      import('../pages/virtual-keys/create-virtual-key.page').then(file => file.CreateVirtualKeyPage),
  },
  VirtualKeyPage: {
    segment: 'virtual-key',
    load: () => import('../pages/virtual-keys/virtual-key.page').then(file => file.VirtualKeyPage),
    listedBy: 'VirtualKeyListPage',
  },
  HardwareEventsHistoryModal: {
    load: () => import('../pages/devices/hardware-events.page').then(file => file.HardwareEventsHistoryModal),
  },

  // classifieds, questions, the manual, lost and found, partners, ratings
  ClassificadosPage: {
    segment: 'classificados',
    load: () => import('../pages/classifieds/ads.page').then(file => file.ClassificadosPage),
  },
  ClassificadoDetailPage: {
    segment: 'classificado.detail',
    load: () => import('../pages/classifieds/ad-details.page').then(file => file.ClassificadoDetailPage),
    listedBy: 'ClassificadosPage',
  },
  ClassificadosFilterComponent: {
    segment: 'classificados.filter',
    load: () =>
      import('../pages/classifieds/ads-filter.page').then(file => file.ClassificadosFilterComponent),
    listedBy: 'ClassificadosPage',
  },
  ClassificadosPopoverPage: {
    segment: 'classificados.popover',
    load: () => import('../pages/classifieds/ad-options.page').then(file => file.ClassificadosPopoverPage),
    listedBy: 'ClassificadosPage',
  },
  CreateClassificadoPage: {
    segment: 'create.classificado',
    load: () => import('../pages/classifieds/create-ad.page').then(file => file.CreateClassificadoPage),
  },
  CondoFaqPage: {
    segment: 'condo-faq',
    // The condominium's questions, apart from FaqPage, which opens the manual and has the shorter
    // segment faq.
    load: () => import('../pages/questions/questions.page').then(file => file.CondoFaqPage),
  },
  CondoFaqDetailsPage: {
    segment: 'condo-faq-details',
    load: () => import('../pages/questions/question-details.page').then(file => file.CondoFaqDetailsPage),
    listedBy: 'CondoFaqPage',
  },
  CreateCondoFaqPage: {
    segment: 'create-condo-faq',
    load: () => import('../pages/questions/create-question.page').then(file => file.CreateCondoFaqPage),
  },
  FaqPage: { segment: 'faq', load: () => import('../pages/manual/manual.page').then(file => file.FaqPage) },
  FaqDetailsPage: {
    segment: 'faq.details',
    load: () => import('../pages/manual/article.page').then(file => file.FaqDetailsPage),
    listedBy: 'FaqPage',
  },
  LostAndFoundsPage: {
    segment: 'lost-and-founds',
    load: () => import('../pages/lost-and-found/items.page').then(file => file.LostAndFoundsPage),
  },
  CreateLostAndFound: {
    segment: 'create-lost-and-found',
    load: () => import('../pages/lost-and-found/create-item.page').then(file => file.CreateLostAndFound),
  },
  PartnerPage: {
    segment: 'partner',
    load: () => import('../pages/partners/partners.page').then(file => file.PartnerPage),
  },
  PartnerDetailsPage: {
    segment: 'partner.details',
    load: () => import('../pages/partners/partner-details.page').then(file => file.PartnerDetailsPage),
    listedBy: 'PartnerPage',
  },
  CondoRatingLocalPage: {
    segment: 'condo-rating-local',
    load: () => import('../pages/ratings/places.page').then(file => file.CondoRatingLocalPage),
  },
  CondoRatingLocalCard: {
    // Shown by the list above; no page opens it by itself.
    segment: 'condo-rating-local-card',
    // The path lacks the .page ending that the other lazily loaded files have, so a search for
    // *.page files passes over this component.
    load: () => import('../pages/ratings/place-card').then(file => file.CondoRatingLocalCard),
    listedBy: 'CondoRatingLocalPage',
  },
  CondoRatingDetails: {
    segment: 'condo-rating-details',
    load: () => import('../pages/ratings/place-ratings.page').then(file => file.CondoRatingDetails),
    listedBy: 'CondoRatingLocalPage',
  },
  ModalCreateCondoRatingLocal: {
    segment: 'modal-create-condo-rating-local',
    load: () => import('../pages/ratings/create-place.page').then(file => file.ModalCreateCondoRatingLocal),
  },
  ModalRateCondoRating: {
    segment: 'modal-rate-condo-rating',
    load: () => import('../pages/ratings/rate-place.page').then(file => file.ModalRateCondoRating),
    listedBy: 'CondoRatingLocalPage',
  },

  // media
  MediaPlayerPage: {
    segment: 'media-player',
    load: () => import('../pages/media/media-player.page').then(file => file.MediaPlayerPage),
    listedBy: 'DashboardPage',
  },
  PhotoViewerPage: {
    load: () => import('../pages/media/photo-viewer.page').then(file => file.PhotoViewerPage),
  },
  SignatureModal: {
    segment: 'modal.signature',
    load: () => import('../pages/media/signature.page').then(file => file.SignatureModal),
    listedBy: 'DashboardPage',
  },
} satisfies Record<string, PageRow>;

/**
 * The imports at the top make this file a module, which is why this block extends page-table
 * instead of declaring a new module of that name. The path has to resolve to the same file as the
 * import of PageRow.
 */
declare module '../navigation/page-table' {
  // Interfaces of the same name merge, so Register gains the pages member. The type keeps the
  // exact keys because the table is checked with satisfies; annotated as Record<string, PageRow>,
  // it would accept any string as a page name.
  interface Register {
    pages: typeof pages;
  }
}
