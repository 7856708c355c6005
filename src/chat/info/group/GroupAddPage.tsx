/*
 * Lets the user tick friends who aren't in the group yet and adds them in one go. The ticked ids
 * live in this page's own state, while the members, the busy flag and the outcome come from the
 * shared `view`. A successful `details.add` leads to `onDone`; after a failure the page stays with
 * its ticks, so the user can try again.
 */
import { Check } from "lucide-react";
import { useState } from "react";
import type { Person } from "../../../core/records";
import { Pill } from "../../../ui/buttons";
import { ChatAvatar } from "../../../ui/ChatAvatar";
import { LongList } from "../../../ui/LongList";
import { InfoSheet } from "../../../ui/profile";
import { Note, Row } from "../../../ui/rows";
import { Outcome } from "../Outcome";
import type { GroupPartProps } from "./pages";

interface Props extends GroupPartProps {
  friends: Person[];
  onBack(): void;
  onDone(): void;
}

export function GroupAddPage({ details, view, friends, onBack, onDone }: Props) {
  const [chosen, setChosen] = useState<string[]>([]);
  // A set, so that testing each friend doesn't walk the whole member list.
  const isMember = new Set(view.members.map(({ id }) => id));
  const others = friends.filter(({ id }) => !isMember.has(id));
  // Builds a new array each time, which React needs to notice the change. From ["a", "b"],
  // toggling "a" gives ["b"], and toggling "c" gives ["a", "b", "c"], so an id is never in it
  // twice.
  const toggle = (id: string) => setChosen(chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]);
  const add = async () => {
    // A falsy result keeps the page open, with `Outcome` below showing what `view` holds about it.
    if (await details.add(chosen)) onDone();
  };
  return (
    <InfoSheet className="is-adding" title="إضافة أعضاء" onBack={onBack}>
      {others.length > 0 ? (
        <div className="zv-group zv-members">
          <LongList items={others}>
            {(person) => (
              <Row
                key={person.id}
                lead={<ChatAvatar person={person} />}
                title={person.name}
                titleDir="auto"
                hint={person.username && `@${person.username}`}
                hintDir="ltr"
                noI18n="text"
                multi
                selected={chosen.includes(person.id)}
                onClick={() => toggle(person.id)}
              />
            )}
          </LongList>
        </div>
      ) : (
        <Note>كل أصدقائك أعضاء بالفعل، أو لم تضف أصدقاء بعد. شارك رابط الدعوة ليدخل الآخرون.</Note>
      )}
      <Outcome {...view} />
      {chosen.length > 0 && (
        <Pill kind="main" className="zv-members-go" icon={<Check />} disabled={view.busy} onClick={() => void add()}>
          <span data-tpl="">{`إضافة ${chosen.length}`}</span>
        </Pill>
      )}
    </InfoSheet>
  );
}
