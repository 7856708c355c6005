/*
 * Draws the person's picture in a call, or the initial of the name where there is no picture.
 */
import { nameInitial } from "../../core/identity/profile";
import type { Person } from "../../core/records";
import { pictureAddress, usePicture } from "../../ui/Avatar";
import { noI18n } from "../../ui/noI18n";

/** `isWaiting`: somebody still has to answer. */
export function CallFace({ person, isWaiting }: { person: Person; isWaiting: boolean }) {
  // A load error of the image goes back to the hook through fail; an empty picture leads to the
  // initial.
  const { picture, fail } = usePicture(pictureAddress(person.avatarUrl));
  return (
    <span className={isWaiting ? "cl2-face is-waiting" : "cl2-face"}>
      <span className="v2-avatar">
        {picture ? (
          <img src={picture} alt="" onError={fail} />
        ) : (
          <span {...noI18n(true)}>{nameInitial(person.name, "؟")}</span>
        )}
      </span>
    </span>
  );
}
