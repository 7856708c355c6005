/*
 * Collects a topic and two to five viewpoints and arranges them into one text that can be added to
 * the draft. The text is rebuilt on each render, and whether it exists decides if the button
 * works. Pressing the button passes that text to the outcome, which then feeds the control that
 * adds it.
 */
import { Plus } from "lucide-react";
import { useState } from "react";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { Area } from "../kit/draft";
import { Hint, Next, Results, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { AddToDraftButton } from "./AddToDraftButton";
import { buildSharedPlan, type Viewpoint } from "./plan";

const MOST = 5;
/**
 * One object fills several places at once. That works because edits copy a viewpoint and never
 * write into it.
 */
const EMPTY: Viewpoint = { proposal: "", step: "" };

/** Brings what several people propose into one text. */
export function SharedPlan({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [topic, setTopic] = useState("");
  const [viewpoints, setViewpoints] = useState([EMPTY, EMPTY]);
  // Undefined until there is a topic and at least two proposals that aren't blank; steps are
  // optional.
  const plan = buildSharedPlan(topic, viewpoints);
  const ordered = useOutcome<string>({ of: [topic, viewpoints] });
  // Replaces one viewpoint by its position and keeps its other field. Changing the step at place 1
  // leaves the proposal there and the object at place 0 as they were. Positions can serve as
  // identity because viewpoints are only ever appended, not removed or moved.
  const change = (place: number, changes: Partial<Viewpoint>) =>
    setViewpoints(viewpoints.map((held, at) => (at === place ? { ...held, ...changes } : held)));
  return (
    <>
      <Step>
        <Hint>اكتب وجهات النظر اللي حابب تجمعها. ما بيحكي البرنامج باسم أي شخص.</Hint>
        <TextField label="موضوع الخطة" maxLength={100} value={topic} onChange={setTopic} />
        {viewpoints.map(({ proposal, step }, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a viewpoint is its place
          <Group key={at} title={`وجهة نظر ${at + 1}`}>
            <Area
              label={`الاقتراح ${at + 1}`}
              rows={2}
              maxLength={240}
              value={proposal}
              onChange={(proposal) => change(at, { proposal })}
            />
            <TextField
              label={`الخطوة المقترحة ${at + 1}`}
              maxLength={100}
              value={step}
              onChange={(step) => change(at, { step })}
            />
          </Group>
        ))}
        <Aside
          icon={<Plus aria-hidden="true" />}
          disabled={viewpoints.length >= MOST}
          onClick={() => setViewpoints([...viewpoints, EMPTY])}
        >
          أضف وجهة نظر
        </Aside>
        <Next disabled={!plan} onClick={() => plan && ordered.run(() => plan)}>
          رتّب الخطة
        </Next>
      </Step>
      <Results>
        {ordered.is === "done" && <AddToDraftButton value={ordered.value} draft={draft} onAdd={onAdd} />}
      </Results>
    </>
  );
}
