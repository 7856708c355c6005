import { Avatar } from "../../ui/Avatar";
import "./RoomFace.css";

interface RoomFaceProps {
  person: { name: string; avatarUrl?: string | undefined };
  frame?: string | undefined;
}

/** A face in a room. Below `is-speaking` a plate opens behind it. */
export function RoomFace({ person: { name, avatarUrl }, frame }: RoomFaceProps) {
  return (
    <span className="rm-face">
      <Avatar person={{ name, avatarUrl, frame }} />
    </span>
  );
}
