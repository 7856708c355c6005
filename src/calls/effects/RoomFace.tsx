import { Avatar } from "../../ui/Avatar";
import { displayName, type RoomPerson } from "./room";
import "./RoomFace.css";

interface RoomFaceProps {
  person: Pick<RoomPerson, "name" | "username" | "avatarUrl" | "frame">;
}

/** A face in a room. Below `is-speaking` a plate opens behind it. */
export function RoomFace({ person }: RoomFaceProps) {
  const { avatarUrl, frame } = person;
  return (
    <span className="rm-face">
      <Avatar person={{ name: displayName(person), avatarUrl, frame }} />
    </span>
  );
}
