/*
 * Draws the strip of status rings and opens whatever lies over the page from it. The lists come
 * from the shared statusFeed store, which is loaded at first, polled, and loaded again when an
 * overlay reports a change. A single open value decides which overlay is mounted, so setting it
 * for one replaces another. The viewer gets the group that was current at the click, and later
 * answers of the feed do not swap its items while it plays.
 */
import { Plus } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import type { AppUser } from "../../core/records";
import { useStore } from "../../core/store";
import { noI18n } from "../../ui/noI18n";
import { Note, Section } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import { statusFeed } from "../app";
import { MyStatusesSheet } from "./MyStatusesSheet";
import { StatusComposer } from "./StatusComposer";
import { StatusRing } from "./StatusRing";
import { StatusViewer } from "./StatusViewer";
import type { StatusGroup } from "./status";
import "./grounds.css";
import "./Statuses.css";

/**
 * Half a minute between polls.
 */
const POLL_MS = 30_000;

/** What lies over the page; one at a time. */
type Open = { what: "mine" | "composer" } | { what: "viewer"; group: StatusGroup; mine: boolean; start?: number };

/** The account's own statuses and its friends', each person as one ring, with all that opens from there. */
export function Statuses({ profile }: { profile: AppUser }) {
  // isKnown tells "no answer yet" from "nobody has posted": the empty note and the plus on one's
  // own face wait for it.
  const { mine, people, isKnown, error } = useStore(statusFeed);
  const [open, setOpen] = useState<Open>();
  useLoading(statusFeed.load, error !== "");
  // The function that everyVisible returns is handed to React as the cleanup, so polling ends with
  // the component.
  useEffect(() => everyVisible(device, () => void statusFeed.load(), POLL_MS), []);

  const close = () => setOpen(undefined);
  // Drops the promise on purpose: load catches its own failures and puts them into the store's
  // error.
  const reload = () => void statusFeed.load();
  const compose = () => setOpen({ what: "composer" });
  // Wraps the account's own items in the group shape that the viewer takes for friends. The viewer
  // reads user and items from it and not allSeen, so that value has no effect there. start is an
  // index into mine.
  const openMine = (start: number) =>
    setOpen({ what: "viewer", group: { user: profile, items: mine, allSeen: true }, mine: true, start });

  // Before the first answer the bones show; once an error is there they give way to its note.
  // People already loaded stay on screen beside a later error, because a failed load leaves the
  // lists alone.
  return (
    <Section title="الحالات">
      <div className="zv-moments">
        <button
          type="button"
          className="zv-moment"
          onClick={() => setOpen({ what: mine.length > 0 ? "mine" : "composer" })}
        >
          <span className="zv-moment-face">
            <StatusRing person={profile} ring={mine.length > 0 ? "mine" : "plain"} />
            {isKnown && mine.length === 0 && <Plus className="zv-moment-plus" aria-hidden="true" />}
          </span>
          <b>حالتي</b>
        </button>
        {mine.length > 0 && (
          <button type="button" className="zv-moment" onClick={compose}>
            <span className="zv-ring is-add">
              <Plus aria-hidden="true" />
            </span>
            <b>إضافة</b>
          </button>
        )}
        {people.map((group) => (
          <Moment key={group.user.id} group={group} onOpen={() => setOpen({ what: "viewer", group, mine: false })} />
        ))}
        {!isKnown && !error && <MomentBones />}
      </div>
      {isKnown && mine.length + people.length === 0 && <Note>لا توجد حالات بعد. انشر حالتك ليراها أصدقاؤك.</Note>}
      {error && <Note tone="error">{error}</Note>}

      {open?.what === "mine" && (
        <MyStatusesSheet items={mine} onOpen={openMine} onAdd={compose} onClose={close} onChanged={reload} />
      )}
      {open?.what === "composer" && <StatusComposer profile={profile} onClose={close} onDone={reload} />}
      {open?.what === "viewer" && (
        <StatusViewer person={open.group} mine={open.mine} start={open.start} onClose={close} onChanged={reload} />
      )}
    </Section>
  );
}

/** One friend, on the ground of what they posted last. */
function Moment({ group: { user, items, allSeen }, onOpen }: { group: StatusGroup; onOpen(): void }): ReactNode {
  // The last item gives the ground. Without a bg on it, or with no items, the attribute is left
  // out.
  return (
    <button type="button" className="zv-moment" data-ground={items.at(-1)?.bg} onClick={onOpen}>
      <StatusRing person={user} ring={allSeen ? "seen" : "new"} />
      <b dir="auto" {...noI18n(true)}>
        {user.name}
      </b>
    </button>
  );
}

/**
 * Three placeholders with fixed keys, read out as one loading status.
 */
function MomentBones() {
  return (
    <span className="zv-moment-bones" role="status" aria-label="جارٍ التحميل">
      {["a", "b", "c"].map((key) => (
        <span key={key} className="zv-moment is-coming">
          <i />
          <i />
        </span>
      ))}
    </span>
  );
}
