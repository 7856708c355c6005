import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Group, Row } from "../../ui/rows";
import { SyncMark } from "../links/SyncMark";
import type { Together } from "./room";

/** Stands wherever one puts something on: a room stays when its film is closed, and is soon forgotten. */
export function InRoom({ together }: { together: Together }) {
  const { roomId, room } = useStore(together, ({ roomId, room }) => ({ roomId, room }));
  if (!roomId) return null;
  return (
    <Group hint="أنت في هذه الغرفة: ما تشغّله هنا يراه كل من فيها.">
      <Row
        icon={<SyncMark sync="full" />}
        title={room?.name ?? "غرفة المشاهدة"}
        titleDir="auto"
        noI18n={room && "title"}
        trailing={
          <Pill mini onClick={together.leave}>
            مغادرة الغرفة
          </Pill>
        }
      />
    </Group>
  );
}
