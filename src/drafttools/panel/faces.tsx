/*
 * Finds the component that draws a tool and feeds it just the props it asks for. The panel fills
 * three contexts: one with what stays the same, one with the draft and one with the messages.
 * serve() wraps a component so that it reads the contexts it needs, and faceOf() picks the one for
 * a tool: by id in the base section, by section elsewhere. The components come through dynamic
 * imports, so their code is kept apart from the panel's.
 */
import { type ComponentType, createContext, use } from "react";
import { lazyScreen } from "../../ui/lazy";
import type { ScheduleReview, ToolHost } from "../kit/contract";
import type { SectionId, Tool, ToolFeature, ToolsOf } from "../registry/tools";

/**
 * Each path is written out, because a bundler finds the module to split off by the text inside
 * import(). The components are made once at module level; made during a drawing, each would be a
 * new type to React and lose its state.
 */
const DraftReviewTool = lazyScreen(async () => (await import("../basics/DraftReviewTool")).DraftReviewTool);
const MeetingConflictTool = lazyScreen(async () => (await import("../basics/MeetingConflictTool")).MeetingConflictTool);
const SplitExpenseTool = lazyScreen(async () => (await import("../basics/SplitExpenseTool")).SplitExpenseTool);
const PracticeTool = lazyScreen(async () => (await import("../basics/PracticeTool")).PracticeTool);
const HandoffReportTool = lazyScreen(async () => (await import("../basics/HandoffReportTool")).HandoffReportTool);
const DocTool = lazyScreen(async () => (await import("../basics/DocTool")).DocTool);
const PhotoCoverTool = lazyScreen(async () => (await import("../covers/PhotoCoverTool")).PhotoCoverTool);
const AudioMaskTool = lazyScreen(async () => (await import("../covers/AudioMaskTool")).AudioMaskTool);
const DuplicateFilesTool = lazyScreen(async () => (await import("../covers/DuplicateFilesTool")).DuplicateFilesTool);
const ToolFactory = lazyScreen(async () => (await import("../factory/ToolFactory")).ToolFactory);
const WritingBatch = lazyScreen(async () => (await import("../writing/WritingBatch")).WritingBatch);
const DocumentBatch = lazyScreen(async () => (await import("../documents/DocumentBatch")).DocumentBatch);
const MediaBatch = lazyScreen(async () => (await import("../media/MediaBatch")).MediaBatch);
const SafetyBatch = lazyScreen(async () => (await import("../safety/SafetyBatch")).SafetyBatch);
const Batch46Text = lazyScreen(async () => (await import("../wording/Batch46Text")).Batch46Text);
const Batch46Chat = lazyScreen(async () => (await import("../chats/Batch46Chat")).Batch46Chat);
const Batch46Assist = lazyScreen(async () => (await import("../practical/Batch46Assist")).Batch46Assist);
const Batch46Audio = lazyScreen(async () => (await import("../sound/Batch46Audio")).Batch46Audio);
const Batch46Visual = lazyScreen(async () => (await import("../scene/Batch46Visual")).Batch46Visual);
const Batch46Control = lazyScreen(async () => (await import("../control/Batch46Control")).Batch46Control);
const Batch27Sec = lazyScreen(async () => (await import("../identity/Batch27Sec")).Batch27Sec);
const Batch27Network = lazyScreen(async () => (await import("../network/Batch27Network")).Batch27Network);
const Batch27Voice = lazyScreen(async () => (await import("../voice/Batch27Voice")).Batch27Voice);
const Batch27Caption = lazyScreen(async () => (await import("../captions/Batch27Caption")).Batch27Caption);
const Batch27Video = lazyScreen(async () => (await import("../video/Batch27Video")).Batch27Video);
const Batch27Vision = lazyScreen(async () => (await import("../vision/Batch27Vision")).Batch27Vision);

/** What stays the same while one writes. */
export const Host = createContext<Omit<ToolHost, "draft" | "adapter" | keyof ScheduleReview> | undefined>(undefined);
export const Draft = createContext("");
/**
 * Undefined when the chat gives no messages to read, which is not the same as a review whose list
 * is empty.
 */
export const Messages = createContext<ScheduleReview | undefined>(undefined);

/** Draws a tool with what it asks for. A letter in the composer redraws it only if it reads the draft. */
function serve<Given extends keyof ToolHost, Feature>(
  Module: ComponentType<Pick<ToolHost, Given> & { feature: Feature }>,
  ...given: Given[]
) {
  // Settled when the component is wrapped, so the same contexts are read in each of its drawings.
  const needs = new Set<keyof ToolHost>(given);
  return function Served({ feature }: { feature: Feature }) {
    // A copy, because the lines below write into it and the context's own object is shared.
    // Outside a Host it is simply empty.
    const host: Partial<ToolHost> = { ...use(Host) };
    if (needs.has("draft")) host.draft = use(Draft);
    // isCurrent stands for all the functions that come with the messages. A tool that asked for
    // readVisible or jump without it would get undefined, so the lists below name them together.
    if (needs.has("isCurrent") || needs.has("adapter")) {
      const adapter = use(Messages);
      // Gives the functions one by one and also the whole as adapter. Without messages nothing is
      // added but an undefined adapter.
      Object.assign(host, adapter, { adapter });
    }
    // Only the names asked for are passed on. One that the chat didn't provide, such as onFile,
    // arrives as undefined despite the cast.
    const asked = Object.fromEntries(given.map((name) => [name, host[name]])) as Pick<ToolHost, Given>;
    return <Module {...asked} feature={feature} />;
  };
}

/**
 * Ties each section to a component that takes the features of that section. A new section without
 * an entry in MODULES doesn't compile.
 */
type Modules = { [Section in Exclude<SectionId, "base">]: ComponentType<{ feature: ToolFeature<Section> }> };

/**
 * serve() makes a new component type at each call, so it is called once here. Called during a
 * drawing, it would mount the tool afresh each time.
 */
const MODULES: Modules = {
  work: serve(WritingBatch, "draft", "onAdd"),
  learning: serve(DocumentBatch, "draft", "onAdd", "readVisible", "jump", "isCurrent"),
  media: serve(MediaBatch, "onFile"),
  safety: serve(SafetyBatch, "draft"),
  "next-text": serve(Batch46Text, "draft", "onAdd", "readVisible", "jump", "isCurrent"),
  "next-chat": serve(Batch46Chat, "accountId", "scopeKey", "draft", "onAdd", "readVisible", "jump", "isCurrent"),
  "next-assist": serve(Batch46Assist, "draft", "onAdd"),
  "next-audio": serve(Batch46Audio, "onFile"),
  "next-visual": serve(Batch46Visual, "onFile"),
  "next-control": serve(Batch46Control, "accountId", "scopeKey", "draft", "onAdd", "onReplace"),
  "final-sec": serve(Batch27Sec, "draft", "accountId", "scopeKey", "onAdd"),
  "final-network": serve(Batch27Network, "accountId", "scopeKey"),
  "final-voice": serve(Batch27Voice, "draft", "onFile", "onAdd"),
  "final-caption": serve(Batch27Caption, "draft", "onAdd", "onNavigate"),
  "final-video": serve(Batch27Video, "onFile"),
  "final-vision": serve(Batch27Vision, "draft", "onAdd"),
};

/**
 * Here each tool has a component of its own. Those that stand without serve() get nothing but
 * feature, so they know neither the draft nor the chat.
 */
const BUILT_IN: Record<ToolsOf<"base">, ComponentType<{ feature: unknown }>> = {
  review: serve(DraftReviewTool, "draft", "onAdd"),
  split: SplitExpenseTool,
  doc: serve(DocTool, "draft", "onAdd"),
  audio: serve(AudioMaskTool, "onFile"),
  photo: serve(PhotoCoverTool, "onFile"),
  schedule: serve(MeetingConflictTool, "draft", "adapter", "close"),
  handoff: serve(HandoffReportTool, "draft", "recipient", "onAdd"),
  practice: PracticeTool,
  duplicates: DuplicateFilesTool,
  factory: ToolFactory,
};

/**
 * Two tools of "work" get the same component and differ only by the feature they pass to it. The
 * casts are needed because the compiler can't tie the section that was looked up to that feature's
 * type.
 */
export const faceOf = ({ id, section }: Tool): ComponentType<{ feature: unknown }> =>
  (section === "base" ? BUILT_IN[id as ToolsOf<"base">] : MODULES[section]) as ComponentType<{ feature: unknown }>;
