import type { AccountFeatures, AppUser, Person, Ticket } from "../core/records";

// What the shell hands to the screens and layers that are still to come. A finished one states its props itself.

type Run = () => void;
type Notify = (text: string) => void;
type Perform = (task: () => Promise<unknown>, success?: string) => Promise<void>;

export interface BackProps {
  onBack: Run;
}

export interface MarketScreenProps {
  onBack: Run;
  notify: Notify;
  owner: boolean;
}
export interface SupportProps {
  profile: AppUser;
  openTicket?: Ticket;
  onOpenTicket(ticket: Ticket | undefined): void;
  notify: Notify;
  workflowEnabled: boolean;
}
export interface AdminPanelProps {
  profile: AppUser;
  admin: unknown;
  setAdmin(admin: unknown): void;
  section: string;
  onSection(section: string): void;
  features: AccountFeatures;
  onOpenSupport: Run;
  onOpenLab: Run;
  perform: Perform;
  notify: Notify;
}
export interface AdminLabProps {
  features: AccountFeatures;
  friends: Person[];
  onRefresh: Run;
}
