import { User } from '../../models/user';

/** Whether somebody speaks for the gate. Everybody else, janitors too, chats as a resident. */
export const isChatAgent = (user: User) => user.keepsGate();
