/*
 * Suggests group members while a mention is typed. The list comes from a cache or is loaded page
 * by page, then MentionSuggestions narrows it by the query and reports the picked username. Only a
 * list that loaded to its end enters the cache, so after a failure the next picker tries anew.
 */
import { useEffect, useState } from "react";
import { api, onSessionWipe, sessionGeneration } from "../../core/app";
import type { GroupMember } from "../../core/records";
import { noI18n } from "../../ui/noI18n";
import { type MentionMember, mentionSuggestions } from "./mentions";
import "./MentionPicker.css";

/** By group, for as long as the page lives and the account stays. */
export const mentionMemberCache = new Map<string, MentionMember[]>();
onSessionWipe(() => mentionMemberCache.clear());

interface MembersPage {
  members?: GroupMember[];
  hasMore?: boolean;
  nextOffset?: number;
}

/** A large group comes in pages, each of which is shown as soon as it is there. */
async function loadMembers(groupId: string, show: (members: MentionMember[]) => void): Promise<void> {
  const began = sessionGeneration();
  const address = `/groups?id=${encodeURIComponent(groupId)}`;
  const found: MentionMember[] = [];
  let offset = 0;
  for (let hasMore = true; hasMore; ) {
    const page = await api<MembersPage>(offset ? `${address}&offset=${offset}` : address);
    for (const { id, name, username } of page.members ?? [])
      if (id && username) found.push({ id: String(id), name: String(name ?? ""), username: String(username) });
    // A copy, since React skips the redraw for an array it already holds, and found still grows.
    show([...found]);
    const { nextOffset = 0 } = page;
    // The offset must grow: at 50, a next offset of 50 or none at all ends the loop, so a repeated
    // page can't keep it running.
    hasMore = page.hasMore === true && nextOffset > offset;
    offset = nextOffset;
  }
  // If the session generation changed during the load, the list belongs to the earlier one and
  // stays out of the cache. A failed page throws before this, so no partial list is kept.
  if (began === sessionGeneration()) mentionMemberCache.set(groupId, found);
}

/** The members of a group, fetched once. */
export function useGroupMentionMembers(isGroup: boolean, groupId: string): MentionMember[] {
  const [members, setMembers] = useState(() => mentionMemberCache.get(groupId) ?? []);
  useEffect(() => {
    if (!isGroup) return;
    const cached = mentionMemberCache.get(groupId);
    // The initial state covers the group of the first draw; this serves a groupId that changes
    // later.
    if (cached) return setMembers(cached);
    let isWanted = true;
    loadMembers(groupId, (found) => isWanted && setMembers(found)).catch(() => {
      // A name can be typed without its suggestion too.
    });
    // Stops the showing, not the loading, which goes on and can still fill the cache.
    return () => {
      isWanted = false;
    };
  }, [isGroup, groupId]);
  return members;
}

interface PickerProps extends Omit<Props, "members"> {
  groupId: string;
}

export function MentionPicker({ groupId, ...props }: PickerProps) {
  return <MentionSuggestions members={useGroupMentionMembers(true, groupId)} {...props} />;
}

interface Props {
  members: MentionMember[];
  query: string;
  meId: string;
  onPick(username: string): void;
}

/** Whom one may mean, above the text box. */
export function MentionSuggestions({ members, query, meId, onPick }: Props) {
  const offered = mentionSuggestions(members, query, meId);
  if (offered.length === 0) return null;
  return (
    <div className="v2-mention-list" role="listbox" aria-label="إشارة إلى عضو">
      {offered.map(({ id, name, username }) => (
        <button
          key={id}
          type="button"
          className="v2-mention-option"
          role="option"
          aria-selected={false}
          // The keyboard stays open.
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => onPick(username)}
        >
          <b dir="auto" {...noI18n(true)}>
            {name || username}
          </b>
          <small dir="ltr" {...noI18n(true)}>
            @{username}
          </small>
        </button>
      ))}
    </div>
  );
}
