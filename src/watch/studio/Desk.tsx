/*
 * Lays out the controls below the preview: the transport row, the project's clips, the timeline,
 * the tool buttons with the chosen tool's pane, and the outcome of an export. The parts hold no
 * project data: they read the studio or its preview's playhead through useStore and call the
 * studio's methods to change something. The chosen tool belongs to the parent, so a tool button
 * only reports through onTool. While isBusy holds, the work area is inert as a whole, whereas the
 * transport row lies outside it and disables its own buttons.
 */
import { ArrowLeftFromLine, ArrowRightFromLine, Download, Pause, Play, Plus, Trash2, Undo2 } from "lucide-react";
import { useStore } from "../../core/store";
import { IconButton, Pill } from "../../ui/buttons";
import { takeLostFocus } from "../../ui/lostFocus";
import { LoadingIndicator } from "../../ui/states";
import { ClipPicker, type PartProps, Picture } from "./parts";
import { selectedClip } from "./preview";
import { canSplit, formatClipTime, MAX_STUDIO_CLIPS, projectLength } from "./project";
import { isBusy } from "./studio";
import { Timeline } from "./Timeline";
import { STUDIO_PROJECT_TEXTS, STUDIO_TEXTS } from "./texts";
import { STUDIO_TOOLS, type StudioTool } from "./tools";
import "./desk.css";

/** Everything that one works with, below the preview. */
export function Desk({ studio, lang, tool, onTool }: PartProps & { tool: StudioTool; onTool(tool: StudioTool): void }) {
  const isResting = useStore(studio, isBusy);
  // The capital letter makes JSX take it for a component and not for a tag. The section below is
  // keyed by the tool, so a switch mounts a new pane and no local state passes from one tool to
  // the next.
  const Pane = STUDIO_TOOLS[tool].Pane;
  const texts = STUDIO_TEXTS[lang];
  return (
    <div className="zs-desk">
      <Transport studio={studio} lang={lang} />
      <div className="zs-work" inert={isResting}>
        <Project studio={studio} lang={lang} />
        <Timeline studio={studio} lang={lang} />
        <div className="zs-tools">
          {(Object.keys(STUDIO_TOOLS) as StudioTool[]).map((id) => {
            const { Icon } = STUDIO_TOOLS[id];
            return (
              <button key={id} type="button" aria-pressed={id === tool} onClick={() => onTool(id)}>
                <span className="zv-lean">
                  <Icon />
                </span>
                {texts[id]}
              </button>
            );
          })}
        </div>
        <section key={tool} className="zs-pane" aria-label={texts[tool]}>
          <Pane studio={studio} lang={lang} />
          <p className="zs-hint">{texts.hint}</p>
        </section>
      </div>
      <Outcome studio={studio} lang={lang} />
    </div>
  );
}

function Transport({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  const isPlaying = useStore(studio.preview.playing);
  const isResting = useStore(studio, isBusy);
  // This only keeps the picker shut once the limit is reached. One choice can bring several files,
  // so a project below the limit can still be asked to take too many, and the studio itself has to
  // refuse them.
  const isFull = useStore(studio, ({ clips }) => clips.length >= MAX_STUDIO_CLIPS);
  const at = useStore(studio.preview.playhead, formatClipTime);
  // The length of the whole file and not of the kept part, because the playhead counts in seconds
  // of the file. A clip kept from 2 to 5 seconds of a 10-second file is shown against 10. Without
  // a clip it is zero.
  const duration = useStore(studio, (view) => formatClipTime(selectedClip(view)?.duration ?? 0));
  return (
    <div className="zs-transport">
      <button
        type="button"
        className="zs-play"
        aria-label={isPlaying ? texts.pause : texts.play}
        disabled={isResting}
        onClick={studio.preview.toggle}
      >
        {isPlaying ? <Pause /> : <Play />}
      </button>
      <time>
        {at} <span>/ {duration}</span>
      </time>
      <ClipPicker studio={studio} lang={lang}>
        {(open) => (
          <Pill mini icon={<Plus />} disabled={isResting || isFull} onClick={open}>
            {STUDIO_PROJECT_TEXTS[lang].add}
          </Pill>
        )}
      </ClipPicker>
      <IconButton label={texts.reset} icon={<Undo2 />} disabled={isResting} onClick={studio.reset} />
    </div>
  );
}

/**
 * These buttons have no busy check of their own, since Desk makes the area around them inert.
 * Removing needs no check for a clip either: the desk is shown only while one is selected.
 */
function Project({ studio, lang }: PartProps) {
  const texts = STUDIO_PROJECT_TEXTS[lang];
  const clips = useStore(studio, ({ clips }) => clips);
  // It is compared with the entries of clips by identity, so it has to be the same object as in
  // the list. A copy would leave no chip pressed and both move buttons enabled at the ends.
  const clip = useStore(studio, selectedClip);
  // The position comes from the preview's store and the clips from the studio's, so the selector
  // joins the two. With no clip selected it is false before canSplit is asked.
  const canCut = useStore(studio.preview.playhead, (at) => clip !== undefined && canSplit(clips, clip, at));
  // In Arabic the row runs from right to left, so the earlier place lies to the right. Only the
  // pictures swap: move(-1) goes towards the start of the list in every language.
  const [Before, After] =
    lang === "ar" ? [ArrowRightFromLine, ArrowLeftFromLine] : [ArrowLeftFromLine, ArrowRightFromLine];
  return (
    <section className="zs-project" aria-label={texts.project}>
      <header>
        <h2>{texts.project}</h2>
        <bdi>{formatClipTime(projectLength(clips))}</bdi>
      </header>
      <div className="zs-ops">
        <button type="button" aria-label={texts.before} disabled={clip === clips[0]} onClick={() => studio.move(-1)}>
          <Before />
        </button>
        <button type="button" aria-label={texts.after} disabled={clip === clips.at(-1)} onClick={() => studio.move(1)}>
          <After />
        </button>
        <button type="button" disabled={!canCut} onClick={studio.split}>
          {texts.split}
        </button>
        <button type="button" aria-label={texts.remove} onClick={studio.remove}>
          <Trash2 />
        </button>
      </div>
      <div className="zs-clips">
        {clips.map((one, index) => (
          <button
            key={one.id}
            ref={one === clip ? bringIntoSight : undefined}
            type="button"
            className="zs-clip"
            aria-pressed={one === clip}
            onClick={() => studio.select(one)}
          >
            <i>
              <Picture clip={one} />
            </i>
            <span>{`${index + 1} · ${one.file.name}`}</span>
          </button>
        ))}
      </div>
    </section>
  );
}

/**
 * It stays one function for the whole module, so React calls it when a chip becomes the selected
 * one and not at every render, as it would with an inline function. React passes null when the
 * chip loses the ref.
 */
const bringIntoSight = (chip: HTMLElement | null) => chip?.scrollIntoView({ block: "nearest", inline: "nearest" });

/** Films that are being read, or the finished one. */
function Outcome({ studio, lang }: PartProps) {
  const isPreparing = useStore(studio, ({ preparing }) => preparing);
  const result = useStore(studio, ({ result }) => result);
  const texts = STUDIO_TEXTS[lang];
  // Reading new films comes first: a finished film's link gives way to the loading sign until that
  // is over.
  if (isPreparing)
    return (
      <div className="zs-done">
        <LoadingIndicator label={texts.preparing} />
      </div>
    );
  // A tabIndex of -1 lets a script focus the box without adding a stop for the Tab key. A name
  // that doesn't end in ".mp4" is labelled WebM.
  return result ? (
    <div ref={takeLostFocus} className="zs-done" tabIndex={-1}>
      <a className="zv-pill is-main" href={result.url} download={result.name}>
        <Download />
        {`${texts.download} · ${result.name.endsWith(".mp4") ? "MP4" : "WebM"}`}
      </a>
    </div>
  ) : null;
}
