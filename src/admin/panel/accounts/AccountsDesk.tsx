/*
 * Searches and filters the staff's list of accounts, shows it a piece at a time and opens one
 * account in a dialog. The list belongs to the panel and comes in through `users`. What is kept
 * here is the search and the open account, which useOpenAccount matches with each new list.
 * useHandover opens an account that another tab has named by `focusId`, loading the list again if
 * it isn't there.
 */
import { memo, useEffect, useMemo, useRef, useState } from "react";
import type { AccountRole } from "../../../core/records";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { TabBar } from "../../../ui/bars";
import { Group, Note, PanelSection, Row } from "../../../ui/rows";
import { SearchField } from "../../../ui/SearchField";
import { Second } from "../../kit/blocks";
import { Flag, type LiveState } from "../../kit/marks";
import { PersonRow } from "../../kit/rows";
import { timeOrDash } from "../../kit/texts";
import { useMinute } from "../../kit/useMinute";
import type { AdminSectionContract } from "../section";
import { AccountDialog } from "./AccountDialog";
import { type AccountFilter, findAccounts, isOnline } from "./search";
import "./accounts.css";

/**
 * With 75 accounts found, 30 are shown and 45 remain; two presses later `most` is 90, the rest is
 * below zero and the row for more is gone.
 */
const STEP = 30;
const FILTERS: readonly (readonly [AccountFilter, string])[] = [
  ["all", "الكل"],
  ["online", "متصل"],
  ["staff", "الفريق"],
  ["banned", "الموقوفون"],
];

interface AccountsDeskProps extends AdminSectionContract {
  users: readonly AdminUserRow[];
  myId: string;
  roleLabels: Record<AccountRole, string>;
  grantRoles: readonly AccountRole[];
  canGrant(role: AccountRole | undefined): boolean;
  canRename: boolean;
  /** the account to open, or empty */
  focusId: string;
  /**
   * Tells the panel that `focusId` has been taken up, so that it can empty it.
   */
  onFocused(): void;
  onBan(person: AdminUserRow): void;
}

export function AccountsDesk(props: AccountsDeskProps) {
  const { users, myId, roleLabels, grantRoles, canGrant, canRename, onBan, onChanged, notify } = props;
  // Text, filter and length are one state, so that a new search goes back to the first 30 in the
  // same draw.
  const [search, setSearch] = useState({ text: "", filter: "all" as AccountFilter, most: STEP });
  const { text, filter, most } = search;
  const now = useMinute();
  // `now` counts here because who is online depends on the time, even when the list itself hasn't
  // changed.
  const found = useMemo(() => findAccounts(users, { text, filter, now }), [users, text, filter, now]);
  const { opened, open, change, close } = useOpenAccount(users);
  useHandover(props, open);
  const rest = found.length - most;

  return (
    <>
      <PanelSection title={`الحسابات (${users.length})`}>
        <SearchField
          aria-label="بحث في الحسابات"
          placeholder="ابحث بالاسم أو المعرّف أو البريد"
          value={text}
          onChange={(next) => setSearch({ text: next, filter, most: STEP })}
        />
        <Second>
          <TabBar
            label="تصفية الحسابات"
            tabs={FILTERS}
            value={filter}
            onChange={(next) => setSearch({ text, filter: next, most: STEP })}
          />
        </Second>
      </PanelSection>
      {found.length === 0 ? (
        <Note>لا نتائج.</Note>
      ) : (
        <Group>
          {found.slice(0, most).map((person) => (
            <AccountRow
              key={person.id}
              person={person}
              role={person.role && (roleLabels[person.role] ?? person.role)}
              live={!person.active ? "off" : isOnline(person, now) ? "on" : "rest"}
              seen={timeOrDash(person.seen_at)}
              onOpen={open}
            />
          ))}
          {rest > 0 && (
            <Row
              className="zv-account-more"
              title={`عرض المزيد (${rest})`}
              chevron={false}
              onClick={() => setSearch({ text, filter, most: most + STEP })}
            />
          )}
        </Group>
      )}
      {opened && (
        <AccountDialog
          key={opened.id}
          person={opened}
          isMine={opened.id === myId}
          onChange={(part) => change(opened.id, part)}
          onClose={() => close(opened.id)}
          {...{ roleLabels, grantRoles, canGrant, canRename, onBan, onChanged, notify }}
        />
      )}
    </>
  );
}

/**
 * Role, state and time come as finished plain values, which memo can compare. When the minute
 * moves on, only rows whose text or mark has changed are drawn anew; a date or an object made on
 * the spot would redraw them all.
 */
interface AccountRowProps {
  person: AdminUserRow;
  role: string | undefined;
  live: LiveState;
  seen: string;
  onOpen(person: AdminUserRow): void;
}

/** Drawn anew when something of this one has changed. */
const AccountRow = memo(function AccountRow({ person, role, live, seen, onOpen }: AccountRowProps) {
  return (
    <PersonRow
      name={person.name}
      username={person.username}
      facts={role ? [role, seen] : [seen]}
      live={live}
      // the mark \u200f, which nobody sees, tells an account from a release: other languages have two words
      value={!person.active && <Flag tone="bad">{"موقوف\u200f"}</Flag>}
      onClick={() => onOpen(person)}
    />
  );
});

/**
 * The open account as the list has it now. What one did to it oneself shows before the list knows; what was done to an
 * earlier one leaves this one alone.
 */
function useOpenAccount(users: readonly AdminUserRow[]) {
  // `opened` is what the dialog shows, with one's own changes in it; `listed` is the list's row
  // that it was last taken from.
  const [{ opened, listed }, setState] = useState<{ opened?: AdminUserRow; listed?: AdminUserRow }>({});
  const latest = opened && users.find(({ id }) => id === opened.id);
  // Set while drawing, so the dialog doesn't first appear with old data. It can't go round in
  // circles: the next pass finds `listed` equal to `latest`. An account that has left the list
  // stays open as it was.
  if (latest && latest !== listed) setState({ opened: latest, listed: latest });
  // Made once, so `open` is always the same function; a new one each time would defeat the rows'
  // memo and start the handover's effect again.
  const [doors] = useState(() => ({
    open: (person: AdminUserRow) => setState({ opened: person, listed: person }),
    // Leaves `listed` alone, which lets the change last. After member becomes admin, the list
    // still holds the same old row, so nothing is overwritten until it brings a new object for
    // this account.
    change: (id: string, part: Partial<AdminUserRow>) =>
      setState((now) => (now.opened?.id === id ? { ...now, opened: { ...now.opened, ...part } } : now)),
    // The id is compared because an answer can come late: unbanning one account mustn't close
    // another that was opened meanwhile.
    close: (id: string) => setState((now) => (now.opened?.id === id ? {} : now)),
  }));
  return { opened, ...doors };
}

/** Opens an account that another tab hands over. One that has just been made isn't on the list yet. */
function useHandover(
  { users, focusId, onFocused, onChanged, notify }: AccountsDeskProps,
  open: (one: AdminUserRow) => void,
) {
  // The effect below may wait for a load, and its own `users` would then be the list from before.
  // Through the ref it looks in the newest one.
  const listed = useRef(users);
  useEffect(() => {
    listed.current = users;
  });
  useEffect(() => {
    // Also ends the extra run that follows when `onFocused` has emptied the id.
    if (!focusId) return;
    const find = () => listed.current.find(({ id }) => id === focusId);
    // Looks again instead of using an earlier find, as the list may have been loaded in between.
    const take = () => {
      const person = find();
      if (person) open(person);
      else notify("الحساب غير موجود في القائمة.");
    };
    // Emptied at once, before any waiting, so that the same account can be handed over a second
    // time. The search goes on with the id that this run has kept.
    onFocused();
    if (find()) take();
    // Why it couldn't be loaded says no more than that the account isn't there.
    else void onChanged().then(take, take);
  }, [focusId, open, onFocused, onChanged, notify]);
}
