/*
 * Keeps the state that the support tabs share and polls for the tickets they show. Filter and
 * searched number make up the query; its answer feeds the list, and the last complete, unfiltered
 * answer is kept apart for the help tab and the count of ongoing tickets. An open ticket takes the
 * place of the whole screen while this component stays mounted, so tab, filter, search and scroll
 * position are still there on return.
 */
import { useRef, useState } from "react";
import { api } from "../../core/app";
import type { AppUser, Ticket } from "../../core/records";
import { useRemoteAppConfig } from "../../core/remoteConfig";
import { keepEach, keepIfSame } from "../../core/store";
import type { Notify } from "../../state/actions";
import { useBackAction } from "../../ui/back";
import { PageHeader, TabBar } from "../../ui/bars";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { ScrollPlace } from "../../ui/ScrollPlace";
import { useQuestion } from "../../ui/useQuestion";
import { WorkflowTicketForm } from "./formal/WorkflowTicketForm";
import { NewTicketForm } from "./NewTicketForm";
import type { TicketsAnswer } from "./records";
import { isOngoing, listQuery, numberSearched, ownsTicket, readsTickets, type TicketFilter } from "./rules";
import { SupportHelp } from "./SupportHelp";
import { TicketList } from "./TicketList";
import { TicketPage } from "./ticket/TicketPage";

const LIST_MS = 20_000;

interface SupportProps {
  profile: AppUser;
  openTicket?: Ticket | undefined;
  onOpenTicket(ticket: Ticket | undefined): void;
  notify: Notify;
  /** tickets are drafted with a kind, fields and evidence */
  workflowEnabled: boolean;
}

/**
 * Reuses held objects where a poll brings equal ones, so unchanged rows needn't be drawn again. A
 * missing list counts as empty on either side.
 */
const keep = (held: TicketsAnswer, next: TicketsAnswer): TicketsAnswer =>
  keepIfSame(held, { ...next, tickets: keepEach(held.tickets ?? [], next.tickets ?? []) });

/** Frequent questions, the person's tickets (or everybody's, for the staff), and the way to a new one. */
export function Support({ profile, openTicket, onOpenTicket, notify, workflowEnabled }: SupportProps) {
  const [tab, setTab] = useState<"home" | "list" | "new">("home");
  const [filter, setFilter] = useState<TicketFilter>("all");
  /** of a ticket that is searched for: the polls ask for it, too */
  const number = useRef("");
  // `about` names the question by its filter alone. The number is left out, so a search doesn't
  // count as a new question by itself and `searchFor` has to start the load.
  const { answer, error, load, change } = useQuestion(() => api<TicketsAnswer>(listQuery(filter, number.current)), {
    about: listQuery(filter, ""),
    every: LIST_MS,
    failure: "تعذر تحميل التذاكر.",
    keep,
  });
  /** also while the next list is on its way */
  const [canBanned, setCanBanned] = useState(false);
  // Sets state during rendering, which is allowed because it happens only on a difference: the
  // next pass finds both equal and stops. Without an answer the last value stands, so the chip
  // doesn't flicker.
  if (answer && canBanned !== (answer.canBanned === true)) setCanBanned(!canBanned);
  const supportNote = useRemoteAppConfig((config) => config.supportNote);

  const toHelp = () => setTab("home");
  // An open ticket has its own way back. These handlers apply only to the list and the form, from
  // where back leads to the help tab.
  const isAway = !openTicket && tab !== "home";
  useBackAction(isAway ? toHelp : null);
  useStepBack(isAway, toHelp);
  const [search, setSearch] = useState("");
  /** also while one looks for something in it, or at a part that the server picks out */
  const [whole, setWhole] = useState<Ticket[]>();
  // Compares queries rather than filter names: a filter that asks the server for the same as "all"
  // brings the complete list, too.
  const showsWhole = search === "" && listQuery(filter, "") === listQuery("all", "");
  // Compares by identity, which ends the repeated render, as the same array is found the next
  // time.
  if (showsWhole && answer?.tickets && answer.tickets !== whole) setWhole(answer.tickets);
  // Lives here and not in the list, so the scroll position survives while a ticket covers the
  // screen.
  const listTop = useRef(0);

  // Stands below all the hooks, since React needs them called in the same order whether or not a
  // ticket is open.
  if (openTicket)
    return (
      <>
        <ScrollPlace key={openTicket.id} kept={undefined} />
        <TicketPage
          key={`ticket ${openTicket.id}`}
          initial={openTicket}
          profile={profile}
          onBack={() => onOpenTicket(undefined)}
          onChanged={load}
          notify={notify}
          workflowEnabled={workflowEnabled}
        />
      </>
    );

  const staff = readsTickets(profile);
  const tickets = answer?.tickets;
  const searchFor = (text: string) => {
    // A ref takes effect at once, so the load below already asks for the new number. State would
    // reach it only with the next render.
    number.current = numberSearched(text);
    // What is on its way was asked before.
    change((now) => now);
    void load();
  };
  const type = (text: string) => {
    setSearch(text);
    // Once the text no longer means the number that was asked for, the ordinary list is loaded
    // again. With "ZV-900" found, typing "zv-901" drops it, and the new number is looked up only
    // on submit.
    if (number.current && numberSearched(text) !== number.current) searchFor("");
  };
  // The tab changes first, so that going back from the new ticket leads to the help tab and not to
  // the form. The reload brings the ticket into the list.
  const created = (ticket: Ticket) => {
    toHelp();
    void load();
    onOpenTicket(ticket);
  };
  return (
    <div className="zv-page">
      <ScrollPlace kept={listTop} />
      <PageHeader
        title="المساعدة والدعم"
        subtitle="ابحث في الأسئلة الشائعة أو افتح تذكرة ويتابعك أحد أفراد الفريق حتى يُحلّ الأمر."
      />
      {supportNote && (
        <p className="zv-note" dir="auto" {...noI18n(true)}>
          {supportNote}
        </p>
      )}
      <TabBar
        label="أقسام الدعم"
        tabs={[
          ["home", "المساعدة"],
          ["list", staff ? "قائمة الدعم" : "تذاكري", whole?.filter(isOngoing).length],
          ["new", "تذكرة جديدة"],
        ]}
        value={tab}
        onChange={setTab}
      />
      {error && <Note tone="error">{error}</Note>}
      {tab === "home" && (
        <SupportHelp
          // The queue of the staff isn't their own.
          tickets={staff ? whole?.filter((ticket) => ownsTicket(profile, ticket)) : whole}
          onNew={() => setTab("new")}
          onList={() => setTab("list")}
          onOpen={onOpenTicket}
        />
      )}
      {tab === "list" && (
        <TicketList
          tickets={tickets}
          hasFailed={error !== ""}
          staff={staff}
          canBanned={canBanned}
          workflowEnabled={workflowEnabled}
          filter={filter}
          onFilter={setFilter}
          search={search}
          onType={type}
          onSearch={searchFor}
          onReload={load}
          onNew={() => setTab("new")}
          onOpen={onOpenTicket}
        />
      )}
      {tab === "new" &&
        (workflowEnabled ? (
          <WorkflowTicketForm onCreated={created} onCancel={toHelp} />
        ) : (
          <NewTicketForm profile={profile} onCreated={created} onCancel={toHelp} notify={notify} />
        ))}
    </div>
  );
}
