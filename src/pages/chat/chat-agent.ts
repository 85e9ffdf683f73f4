import { User } from '../../models/user';

/** Whether the user answers for the gate. Everybody else chats as a resident, janitors too. */
export const isChatAgent = (user: User) => user.keepsGate();
