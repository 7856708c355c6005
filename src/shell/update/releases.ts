/*
 * Keeps one view of what is installed and what the server offers. `start` reads the installed
 * package in the shell and judges again on a new config, on a timer and when the server refuses
 * this build. All of these end in `judge`, which derives the offer from the current state.
 */
import type { Clock, Native, Page } from "../../core/device";
import type { Events, Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import type { Release, ServerConfig } from "../../core/records";
import { createStore, type Readable } from "../../core/store";
import { type UpdateOffer, updateOffer } from "../../settings/update/offer";

export interface Installed {
  known: boolean;
  /** 0 when it can't be read */
  build: number;
  version: string;
}

interface ReleasesView {
  offer: UpdateOffer;
  release: Release | undefined;
  installed: Installed;
}

interface ReleasesDeps {
  /** goes by the server's time */
  clock: Clock;
  page: Page;
  events: Events;
  native: Pick<Native, "shell" | "appInfo">;
  config: Readable<{ config: ServerConfig | undefined }>;
}

export interface Releases extends Readable<ReleasesView> {
  start(): Undo;
}

/** Stands for the build outside the phone's shell, where no package is installed. */
export const WEB_BUILD = 7;
/**
 * A longer version name is cut to this length before it reaches the view.
 */
const VERSION_MAX = 24;
const DEADLINE_CHECK_MS = 30_000;

/** Knows what is installed and what the server offers. All else about updates is loaded when there is one. */
export function createReleases({ clock, page, events, native, config }: ReleasesDeps): Releases {
  const view = createStore<ReleasesView>({
    offer: "none",
    release: undefined,
    installed: { known: !native.shell, build: WEB_BUILD, version: "" },
  });
  // Set by the server's refusal and not taken back while this object lives.
  let refused = false;

  // The time is one of the inputs, so the offer can change although neither config nor build did;
  // that is why it also runs on a timer.
  const judge = () =>
    view.set((now) => {
      const { config: found } = config.get();
      const release = found?.release ?? undefined;
      const offer = updateOffer({
        release,
        installed: now.installed.build,
        native: native.shell && now.installed.known,
        now: clock.now(),
        refused,
        minBuild: Number(found?.minBuild) || 0,
      });
      // Handing back the same object says that nothing changed. Releases are compared by identity,
      // so a reloaded one counts as new even with equal content.
      return offer === now.offer && release === now.release ? now : { ...now, offer, release };
    });

  const readInstalled = async () => {
    // A failed read still ends as known, with build 0 and an empty version, so that the rest can
    // tell unreadable from not yet read.
    const info = await native.appInfo().catch(() => undefined);
    const installed = {
      known: true,
      build: Number(info?.build) || 0,
      version: (info?.version ?? "").slice(0, VERSION_MAX),
    };
    view.set((now) => ({ ...now, installed }));
    // Comes after the new state is set, because it reads the installed build from there.
    judge();
  };

  return {
    ...view,
    start() {
      if (native.shell) void readInstalled();
      const undos = [
        config.subscribe(judge),
        everyVisible({ clock, page }, judge, DEADLINE_CHECK_MS),
        events.listen("update-required", () => {
          // Has to be set first, since `judge` passes it on.
          refused = true;
          judge();
        }),
      ];
      return undoAll(undos);
    },
  };
}
