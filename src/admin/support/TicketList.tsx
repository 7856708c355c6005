/*
 * Draws the ticket list with its search field, filter chips and rows. Typing reaches the parent
 * through onType and comes back as the search prop, which narrows the loaded tickets here;
 * submitting the form hands the same text to onSearch for the server. The filter lives in the
 * parent as well, so the list holds no state of its own. Below the chips stand the rows, a message
 * that nothing was found, a loading indicator or a button to retry.
 */
import { LifeBuoy, Plus } from "lucide-react";
import type { Ticket } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { LongList } from "../../ui/LongList";
import { SearchField } from "../../ui/SearchField";
import { EmptyState, LoadingIndicator } from "../../ui/states";
import { findTickets, listQuery, numberSearched, pickTickets, type TicketFilter, ticketChips } from "./rules";
import { TicketRow } from "./TicketRow";
import "./TicketList.css";

interface TicketListProps {
  /** missing until they are known */
  tickets: readonly Ticket[] | undefined;
  /**
   * Matters only while tickets is undefined: tickets that are already there stay on screen after a
   * failure.
   */
  hasFailed: boolean;
  staff: boolean;
  canBanned: boolean;
  workflowEnabled: boolean;
  search: string;
  onType(search: string): void;
  filter: TicketFilter;
  onFilter(filter: TicketFilter): void;
  /** asks the server for what is searched for */
  onSearch(search: string): void;
  onReload(): void;
  onNew(): void;
  onOpen(ticket: Ticket): void;
}

export function TicketList({ tickets, search, onType, onSearch, ...list }: TicketListProps) {
  const { staff, filter, onOpen } = list;
  // Stays undefined while the tickets are unknown, which is how the markup below tells loading or
  // failure from an empty result.
  const found = tickets && findTickets(tickets, filter, search);
  // True when the current filter or searched number asks for something other than the plain full
  // list. An empty answer then says nothing about whether the person has tickets, so the offer to
  // open a first one must not appear.
  const isPart = listQuery(filter, numberSearched(search)) !== listQuery("all", "");
  return (
    <>
      <form
        onSubmit={(event) => {
          event.preventDefault();
          onSearch(search);
        }}
      >
        <SearchField
          enterKeyHint="search"
          aria-label="بحث في التذاكر"
          placeholder="ابحث بالعنوان أو رقم التذكرة"
          value={search}
          onChange={onType}
          clears
        />
      </form>
      <Chips {...list} tickets={tickets ?? []} />
      {found && found.length > 0 && (
        <div className="zv-group zv-support-rows">
          <LongList items={found} search={`${filter} ${search}`}>
            {(ticket) => <TicketRow key={ticket.id} ticket={ticket} staff={staff} onOpen={onOpen} />}
          </LongList>
        </div>
      )}
      {found?.length === 0 && <Nothing isSearched={isPart || (tickets?.length ?? 0) > 0} onNew={list.onNew} />}
      {!found && !list.hasFailed && <LoadingIndicator label="جارٍ تحميل التذاكر…" />}
      {!found && list.hasFailed && <Pill onClick={() => list.onReload()}>إعادة المحاولة</Pill>}
    </>
  );
}

type ChipsProps = Pick<TicketListProps, "staff" | "canBanned" | "workflowEnabled" | "filter" | "onFilter"> & {
  /**
   * Counts are taken from these loaded tickets before the search text narrows them; while they are
   * unknown the parent passes an empty array.
   */
  tickets: readonly Ticket[];
};

function Chips({ tickets, staff, canBanned, workflowEnabled, filter, onFilter }: ChipsProps) {
  const chips = ticketChips({ isStaff: staff, canBanned, hasWorkflow: workflowEnabled });
  return (
    <div className="zv-chips" role="tablist" aria-label="تصفية التذاكر">
      {chips.map(({ id, label, counted }) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === filter}
          className={id === filter ? "zv-chip is-on zv-lean" : "zv-chip"}
          onClick={() => onFilter(id)}
        >
          <span className="zv-support-chip">
            {label}
            {counted && <small>{pickTickets(tickets, id).length}</small>}
          </span>
        </button>
      ))}
    </div>
  );
}

/**
 * With five tickets loaded and a search that fits none, isSearched is true through the length
 * alone, and the hint is to change the search.
 */
function Nothing({ isSearched, onNew }: { isSearched: boolean; onNew(): void }) {
  if (isSearched) return <EmptyState icon={<LifeBuoy />} title="لا نتائج مطابقة" hint="غيّر عبارة البحث أو التصفية." />;
  return (
    <EmptyState
      icon={<LifeBuoy />}
      title="لا توجد تذاكر بعد"
      hint="إذا واجهتك مشكلة فافتح تذكرة وسنساعدك."
      action={
        <Pill kind="main" icon={<Plus />} onClick={onNew}>
          افتح تذكرة
        </Pill>
      }
    />
  );
}
