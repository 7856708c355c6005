/*
 * Draws the help tab: the way to a new ticket, a few ongoing ones, and searchable frequent
 * questions. The tickets come from the parent, and presses go back to it through the callbacks;
 * only the search and the opened question are kept here.
 */
import { MessageCirclePlus, Ticket as TicketIcon } from "lucide-react";
import { useState } from "react";
import type { Ticket } from "../../core/records";
import { Count } from "../../ui/Count";
import { Group, Note, Row, Section, SubHeading } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { searchFaq } from "./faq";
import { isOngoing } from "./rules";
import { TicketRow } from "./TicketRow";
import "./SupportHelp.css";

const SHOWN_OPEN = 3;

interface SupportHelpProps {
  /** missing until they are known */
  tickets: readonly Ticket[] | undefined;
  onNew(): void;
  onList(): void;
  onOpen(ticket: Ticket): void;
}

export function SupportHelp({ tickets, onNew, onList, onOpen }: SupportHelpProps) {
  // Takes the first three ongoing tickets in the order given. While the tickets are unknown the
  // list is empty and its group isn't drawn.
  const open = tickets?.filter(isOngoing).slice(0, SHOWN_OPEN) ?? [];
  // Unknown tickets give `undefined === 0`, which is false, so the hint doesn't claim there are
  // none before the answer is in.
  const hasNone = tickets?.length === 0;
  return (
    <>
      <Row
        className="is-hot"
        icon={<MessageCirclePlus />}
        title="افتح تذكرة جديدة"
        hint="فريق الدعم يتابع طلبك ويرد داخل التذكرة"
        onClick={onNew}
      />
      <Row
        icon={<TicketIcon />}
        title="تذاكري"
        hint={hasNone ? "لا توجد تذاكر بعد" : "تذاكرك وردود الفريق عليها"}
        trailing={<Count of={tickets?.length ?? 0} quiet />}
        onClick={onList}
      />
      {open.length > 0 && (
        <Group title="تذاكرك المفتوحة">
          {open.map((ticket) => (
            <TicketRow key={ticket.id} ticket={ticket} staff={false} onOpen={onOpen} />
          ))}
        </Group>
      )}
      <Questions />
    </>
  );
}

function Questions() {
  const [search, setSearch] = useState("");
  // Holds the text of the opened question, with "" for none, so at most one is open. The text also
  // serves as key, so no two entries may share a question.
  const [opened, setOpened] = useState("");
  const groups = searchFaq(search);
  return (
    <Section title="الأسئلة الشائعة">
      <SearchField
        enterKeyHint="search"
        aria-label="بحث في الأسئلة الشائعة"
        placeholder="ابحث عن إجابة سريعة…"
        value={search}
        onChange={(text) => {
          setSearch(text);
          // Otherwise an answer opened before would still be open when a later search brings its
          // question back.
          setOpened("");
        }}
      />
      {groups.length === 0 && <Note>لم نجد إجابة مطابقة. افتح تذكرة وسنساعدك مباشرة.</Note>}
      {groups.map(([group, entries]) => (
        <div key={group} className="zv-faq">
          <SubHeading>{group}</SubHeading>
          <div className="zv-group">
            {entries.map(({ q, a }) => (
              <div key={q} className="zv-faq-entry">
                <Row title={q} expanded={q === opened} onClick={() => setOpened(q === opened ? "" : q)} />
                {q === opened && <p>{a}</p>}
              </div>
            ))}
          </div>
        </div>
      ))}
    </Section>
  );
}
