/*
 * Draws one row per hosted bot and, below the open row, the buttons to stop or delete it. It keeps
 * nothing but the id of the open row; both actions are handed up to the parent with the whole bot,
 * and busy disables them meanwhile.
 */
import { Bot, Pause, Trash2 } from "lucide-react";
import { Fragment, useState } from "react";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Group, Row } from "../../../ui/rows";
import { Decide } from "../../kit/Decide";
import { Facts, Flag } from "../../kit/marks";
import { BOT_STATES, type HostedBot } from "./bots";

interface HostedBotsProps {
  bots: readonly HostedBot[];
  busy: boolean;
  onStop(bot: HostedBot): void;
  onDelete(bot: HostedBot): void;
}

export function HostedBots({ bots, busy, onStop, onDelete }: HostedBotsProps) {
  // A single id, so at most one bot shows its buttons at a time.
  const [openId, setOpenId] = useState("");
  return (
    <Group title="البوتات المستضافة">
      {bots.map((bot) => {
        // The two are used apart: state picks the flag on the row, while want decides whether
        // stopping is offered.
        const { id, name, owner, ownerUsername, free, state, want } = bot;
        const [label, tone] = BOT_STATES[state] ?? [state, "na"];
        // The key is needed because the element goes into an array for Facts. Each bdi isolates
        // the direction of a name, so a Latin username doesn't shift the brackets in the Arabic
        // line.
        const host = (
          <span key="owner" {...noI18n(true)}>
            <bdi>{owner || "؟"}</bdi>
            {ownerUsername && (
              <>
                {" ("}
                <bdi dir="ltr">{`@${ownerUsername}`}</bdi>)
              </>
            )}
          </span>
        );
        return (
          <Fragment key={id}>
            <Row
              icon={<Bot />}
              title={name}
              titleDir="auto"
              noI18n="title"
              hint={<Facts of={[host, free && "مجاني"]} />}
              trailing={<Flag tone={tone}>{label}</Flag>}
              expanded={id === openId}
              onClick={() => setOpenId(id === openId ? "" : id)}
            />
            {id === openId && (
              <Decide>
                {want === "run" && (
                  <Pill icon={<Pause />} disabled={busy} onClick={() => onStop(bot)}>
                    إيقاف
                  </Pill>
                )}
                <Pill kind="danger" icon={<Trash2 />} disabled={busy} onClick={() => onDelete(bot)}>
                  حذف
                </Pill>
              </Decide>
            )}
          </Fragment>
        );
      })}
    </Group>
  );
}
