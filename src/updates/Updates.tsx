import type { AppUser } from "../core/records";
import { useStore } from "../core/store";
import { PageHeader } from "../ui/bars";
import { channels } from "./app";
import { Channels } from "./channels/Channels";
import { Statuses } from "./statuses/Statuses";

interface UpdatesProps {
  profile: AppUser;
  /** the token of a channel's invitation that the app was opened with */
  incoming?: string | undefined;
  /** that invitation is done */
  onFollowed?(): void;
  statusesOnly?: boolean;
}

export function Updates({ profile, incoming, onFollowed, statusesOnly = false }: UpdatesProps) {
  const isChannelOpen = useStore(channels, ({ open }) => open !== undefined) && !statusesOnly;
  return (
    <div className={isChannelOpen ? "zv-page has-feed" : "zv-page"} ref={isChannelOpen ? noteTop : undefined}>
      {!isChannelOpen && (
        <>
          {statusesOnly ? (
            <PageHeader title="الحالات" subtitle="حالات أصدقائك" />
          ) : (
            <PageHeader title="التحديثات" subtitle="حالات أصدقائك وقنواتك" />
          )}
          <Statuses profile={profile} />
        </>
      )}
      {!statusesOnly && <Channels profile={profile} invitation={incoming} onFollowed={onFollowed} />}
    </div>
  );
}

/** Tells a page's styles where it begins: the notices above it come and go. */
function noteTop(page: HTMLElement | null) {
  if (!page) return;
  const observer = new ResizeObserver(() => {
    page.style.setProperty("--above", `${page.getBoundingClientRect().top + scrollY}px`);
  });
  observer.observe(document.body);
  return () => observer.disconnect();
}
