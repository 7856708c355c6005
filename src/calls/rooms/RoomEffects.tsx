import type { ReactNode } from "react";
import { useStore } from "../../core/store";
import { roomSession } from "../app";
import { EntranceStage } from "../effects/EntranceStage";
import { GiftStage } from "../effects/GiftStage";
import { EffectsRoom } from "../effects/room";

const NOBODY: readonly string[] = [];
const SOMEBODY: readonly string[] = ["somebody"];

interface RoomProviderProps {
  /** for what minds whether somebody speaks; nobody is drawn anew for each word */
  listens?: boolean;
  dock?: ReactNode;
  children: ReactNode;
}

/** The room as gifts and entrances see it. */
export function RoomProvider({ listens = false, dock, children }: RoomProviderProps) {
  const view = useStore(roomSession, (now) => ({
    ...now,
    speaking: listens && now.speaking.length > 0 ? SOMEBODY : NOBODY,
  }));
  return <EffectsRoom value={{ view, ctl: roomSession, dock }}>{children}</EffectsRoom>;
}

/** What happens in the room for all to see. */
export function RoomEffects({ dock }: Pick<RoomProviderProps, "dock">) {
  return (
    <RoomProvider listens dock={dock}>
      <GiftStage />
      <EntranceStage />
    </RoomProvider>
  );
}
