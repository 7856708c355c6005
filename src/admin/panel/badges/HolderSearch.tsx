/*
 * Finds an account by name, username or id and hands its id to the parent, which keeps the choice;
 * only the search text lives here.
 */
import { useMemo, useState } from "react";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { FlatGroup, PanelSection } from "../../../ui/rows";
import { SearchField } from "../../../ui/SearchField";
import { PersonRow } from "../../kit/rows";
import { findHolders } from "./office";

const HINT = "ابحث بالاسم أو اسم المستخدم أو المعرّف";

interface HolderSearchProps {
  users: readonly AdminUserRow[];
  /** the chosen one, or empty */
  userId: string;
  onChoose(id: string): void;
}

/** Whose badges are looked at. */
export function HolderSearch({ users, userId, onChoose }: HolderSearchProps) {
  const [search, setSearch] = useState("");
  // Empty below 2 characters and at most 8 rows long. The memo spares filtering all users again
  // when only userId changes.
  const found = useMemo(() => findHolders(users, search), [users, search]);
  return (
    <PanelSection title="الحساب">
      <SearchField aria-label={HINT} placeholder={HINT} value={search} onChange={setSearch} />
      {found.length > 0 && (
        <FlatGroup>
          {found.map(({ id, name, username }) => (
            <PersonRow
              key={id}
              name={name}
              username={username}
              selected={id === userId}
              onClick={() => {
                onChoose(id);
                // An empty search finds nobody, so this also closes the list after a choice.
                setSearch("");
              }}
            />
          ))}
        </FlatGroup>
      )}
    </PanelSection>
  );
}
