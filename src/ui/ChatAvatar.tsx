import { UsersRound } from "lucide-react";
import { useEffect, useState } from "react";
import { privateFile } from "../core/app";
import { pictureAddress, usePicture } from "./Avatar";
import { useNetworkBack } from "./useLoading";

interface ChatAvatarProps {
  /** a person or a group, as the server describes it */
  person: {
    avatarUrl?: string | undefined;
    frame?: string | undefined;
    avatarId?: string | undefined;
    avatar_id?: string | null | undefined;
  };
  group?: boolean;
}

/** The picture of whoever a chat is with; never initials. */
export function ChatAvatar({ person, group = false }: ChatAvatarProps) {
  const groupPicture = useGroupPicture(group ? person.avatarId || person.avatar_id : undefined);
  const { picture, fail } = usePicture(group ? groupPicture : pictureAddress(person.avatarUrl));
  return (
    <span className="v2-avatar" data-frame={(!group && person.frame) || undefined}>
      {picture ? (
        // biome-ignore lint/a11y/noStaticElementInteractions: nothing happens on it, which is the point
        <img
          src={picture}
          alt=""
          decoding="async"
          loading="lazy"
          draggable={false}
          // A long press would offer to save the picture.
          onContextMenu={(event) => event.preventDefault()}
          onError={fail}
        />
      ) : group ? (
        <UsersRound />
      ) : (
        <Silhouette />
      )}
    </span>
  );
}

/** The object address of a group's picture, for as long as it is shown. */
function useGroupPicture(fileId: string | null | undefined): string {
  const [picture, setPicture] = useState({ fileId, address: "" });
  const [missed, setMissed] = useState<string>();
  const isMissed = missed !== undefined && missed === fileId;
  useNetworkBack(() => setMissed(undefined), isMissed);
  useEffect(() => {
    if (!fileId || isMissed) return;
    let address = "";
    let isCurrent = true;
    privateFile(`/api/file/${fileId}`).then(
      (file) => {
        if (!isCurrent) return;
        address = URL.createObjectURL(file);
        setPicture({ fileId, address });
      },
      // Without its picture the group shows the icon.
      () => isCurrent && setMissed(fileId),
    );
    return () => {
      isCurrent = false;
      if (address) URL.revokeObjectURL(address);
    };
  }, [fileId, isMissed]);
  return picture.fileId === fileId ? picture.address : "";
}

function Silhouette() {
  return (
    <svg className="v2-silhouette" viewBox="0 0 64 64" aria-hidden="true">
      <path fill="#5d717c" d="M0 0h64v64H0z" />
      <g fill="#d3dde2">
        <circle cx="32" cy="25" r="11" />
        <path d="M9 64Q9 41 32 41T55 64Z" />
      </g>
    </svg>
  );
}
