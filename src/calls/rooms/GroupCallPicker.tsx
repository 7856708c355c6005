/*
 * Lets the user pick friends for a group voice call and asks for that call. `GroupCallPicker`
 * stays mounted and listens for the event that opens it; the dialog with its picks and search
 * exists only while open. Presses go through `toggleGroupCallPick`, which keeps the limit, and the
 * start button hands the picked ids on.
 */
import { Phone } from "lucide-react";
import { useEffect, useState } from "react";
import { listen } from "../../core/events";
import { requestGroupCall } from "../../core/media";
import type { Person } from "../../core/records";
import { namedLike } from "../../core/searchText";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note, Row } from "../../ui/rows";
import { SearchField } from "../../ui/SearchField";
import { displayName } from "../effects/room";

export const GROUP_CALL_MAX = 7;
/**
 * Up to this many friends are shown without a search field; it appears from the ninth.
 */
const SHORT_LIST = 8;

/**
 * Takes a picked id out, or adds a new one at the end while there is room. At the limit a new id
 * changes nothing and the same array comes back: with max 2, [a, b] and c stays [a, b], while b
 * gives [a].
 */
export function toggleGroupCallPick(picked: readonly string[], id: string, max = GROUP_CALL_MAX): readonly string[] {
  if (picked.includes(id)) return picked.filter((one) => one !== id);
  return picked.length < max ? [...picked, id] : picked;
}

interface GroupCallPickerProps {
  friends: Person[];
}

/** Waits to be asked for, and begins anew each time. */
export function GroupCallPicker({ friends }: GroupCallPickerProps) {
  const [isOpen, setIsOpen] = useState(false);
  // `listen` returns its undo, which the effect hands to React as the cleanup.
  useEffect(() => listen("group-call-pick", () => setIsOpen(true)), []);
  return isOpen && <Picker friends={friends} onClose={() => setIsOpen(false)} />;
}

function Picker({ friends, onClose }: GroupCallPickerProps & { onClose(): void }) {
  // Begins empty at each opening, because closing unmounts this component.
  const [picked, setPicked] = useState<readonly string[]>([]);
  const [query, setQuery] = useState("");
  // Narrows only what is shown. Picks hidden by the search stay picked, are counted on the button
  // and are called.
  const shown = friends.filter(namedLike(query));
  const start = () => {
    onClose();
    // A copy, since the picks are held as a readonly array.
    requestGroupCall([...picked]);
  };
  return (
    <Dialog title="مكالمة جماعية جديدة" onClose={onClose}>
      <Note>{`اختر حتى ${GROUP_CALL_MAX} أصدقاء. مكالمة صوتية؛ كل صديق يدخل بعد أن يوافق من هاتفه.`}</Note>
      {friends.length === 0 && <Note>لا يوجد أصدقاء بعد. أضف صديقاً أولاً.</Note>}
      {friends.length > SHORT_LIST && (
        <SearchField
          enterKeyHint="search"
          dir="auto"
          aria-label="ابحث باسم الصديق"
          placeholder="ابحث باسم الصديق"
          value={query}
          onChange={setQuery}
        />
      )}
      {friends.length > 0 && shown.length === 0 && <Note>لا نتائج.</Note>}
      {shown.length > 0 && (
        // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
        <div className="zv-choices" role="group" aria-label="الأصدقاء">
          {shown.map((friend) => {
            // At the limit only unpicked rows are disabled; a picked one has to stay pressable to
            // make room.
            const isPicked = picked.includes(friend.id);
            return (
              <Row
                key={friend.id}
                title={displayName(friend)}
                titleDir="auto"
                hint={friend.username && `@${friend.username}`}
                hintDir="ltr"
                noI18n="text"
                multi
                selected={isPicked}
                disabled={!isPicked && picked.length >= GROUP_CALL_MAX}
                onClick={() => setPicked((before) => toggleGroupCallPick(before, friend.id))}
              />
            );
          })}
        </div>
      )}
      {friends.length > 0 && (
        <DialogFoot>
          <Pill kind="main" icon={<Phone />} disabled={picked.length === 0} onClick={start}>
            <span>ابدأ المكالمة</span>
            {picked.length > 0 && <bdi {...noI18n(true)}>({picked.length})</bdi>}
          </Pill>
        </DialogFoot>
      )}
    </Dialog>
  );
}
