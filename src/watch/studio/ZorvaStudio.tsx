/*
 * Keeps one studio and the chosen tool for as long as the component is mounted, and shows them on
 * a full-screen layer. Both live above Screen, so hiding the page takes away only the view, and
 * showing it again finds the same project. Content moves between the empty page, the desk and the
 * export view by what the studio's state says. Every way back runs through leave, which may ask
 * first.
 */
import { ArrowLeft, ArrowRight, CircleAlert, Clapperboard, Info, Play, Upload } from "lucide-react";
import { useEffect, useState } from "react";
import { hushMedia } from "../../core/media";
import { useStore } from "../../core/store";
import { IconButton, Pill } from "../../ui/buttons";
import { useConfirm } from "../../ui/Dialog";
import { Layer } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { LoadingIndicator } from "../../ui/states";
import { Desk } from "./Desk";
import { Exporting } from "./Exporting";
import { ClipPicker, type PartProps } from "./parts";
import { selectedClip } from "./preview";
import { Stage } from "./Stage";
import { CUT_SHORT, createStudio, isBusy } from "./studio";
import { STUDIO_CUT_SHORT, STUDIO_LEAVING, STUDIO_PROJECT_TEXTS, STUDIO_TEXTS, studioLanguage } from "./texts";
import type { StudioTool } from "./tools";
import "../../ui/dark.css";
import "./studio.css";

interface ZorvaStudioProps {
  /** the code of the interface's language */
  lang?: string;
  /** False while another page shows: the project is kept, and an export goes on. */
  isShown?: boolean;
  /**
   * Called once there is nothing to lose or the person has agreed to leave, after the preview is
   * paused and the export cancelled.
   */
  onBack(): void;
}

/** Makes a short film out of a few clips, all on the phone. */
export function ZorvaStudio({ lang = "ar", isShown = true, onBack }: ZorvaStudioProps) {
  // The function itself is passed, not its result, so later renders don't create another studio.
  const [studio] = useState(createStudio);
  const [tool, setTool] = useState<StudioTool>("filters");
  // What open() returns becomes the effect's cleanup. The effect doesn't depend on isShown, so
  // hiding the page doesn't run it.
  useEffect(() => studio.open(), [studio]);
  return isShown && <Screen studio={studio} lang={studioLanguage(lang)} tool={tool} onTool={setTool} onBack={onBack} />;
}

interface ToolProps {
  tool: StudioTool;
  onTool(tool: StudioTool): void;
}

/** It has the whole screen to itself. */
function Screen({ studio, lang, onBack, ...tools }: PartProps & ToolProps & { onBack(): void }) {
  // The film in the dock would go on where nobody sees it or can stop it.
  useEffect(hushMedia, []);
  const { ask, dialog } = useConfirm();
  const leave = async () => {
    // Read at the moment of leaving and not at the last render. An empty project is left without a
    // question.
    const isWorth = studio.get().clips.length > 0;
    if (isWorth && !(await ask({ ...STUDIO_LEAVING[lang], danger: true }))) return;
    studio.preview.pause();
    studio.cancelExport();
    onBack();
  };

  return (
    <Layer level="sheet" scope="studio" modal onBack={() => void leave()}>
      <section
        className="zs zv-dark"
        lang={lang}
        dir={lang === "ar" ? "rtl" : "ltr"}
        aria-label={STUDIO_TEXTS[lang].title}
        {...noI18n(true)}
      >
        <Header studio={studio} lang={lang} onBack={() => void leave()} />
        <ToldLine studio={studio} lang={lang} />
        <Content studio={studio} lang={lang} {...tools} />
      </section>
      {dialog}
    </Layer>
  );
}

function Header({ studio, lang, onBack }: PartProps & { onBack(): void }) {
  const texts = STUDIO_TEXTS[lang];
  const canExport = useStore(studio, (view) => selectedClip(view) !== undefined && !isBusy(view));
  // Once a film is finished its download link is the main action, so the export button steps back
  // to the quiet kind.
  const isDone = useStore(studio, ({ result }) => result !== undefined);
  return (
    <header className="zs-bar">
      <IconButton label={texts.back} icon={lang === "ar" ? <ArrowRight /> : <ArrowLeft />} onClick={onBack} />
      <div>
        <h1>{texts.title}</h1>
        <p>{texts.local}</p>
      </div>
      <Pill
        kind={isDone ? "quiet" : "main"}
        mini
        icon={<Upload />}
        disabled={!canExport}
        onClick={() => void studio.exportStudioProject()}
      >
        {texts.export}
      </Pill>
    </header>
  );
}

function ToldLine({ studio, lang }: PartProps) {
  const told = useStore(studio, ({ told }) => told);
  if (!told) return null;
  // A cut-short export is news and not an error, so it is a status. Every other message is an
  // alert.
  if (told === CUT_SHORT)
    return (
      <p className="zs-told" role="status">
        <Info />
        {STUDIO_CUT_SHORT[lang]}
      </p>
    );
  // The message's key may belong to either set of texts, so they are merged; the project's text
  // wins where both have one.
  const texts = { ...STUDIO_TEXTS[lang], ...STUDIO_PROJECT_TEXTS[lang] };
  return (
    <p className="zs-told is-bad" role="alert">
      <CircleAlert />
      {texts[told]}
    </p>
  );
}

function Content({ studio, lang, tool, onTool }: PartProps & ToolProps) {
  const hasClip = useStore(studio, (view) => selectedClip(view) !== undefined);
  // Compared with undefined because a progress of 0 already counts as exporting.
  const isExporting = useStore(studio, ({ progress }) => progress !== undefined);
  // This also replaces the desk when the last clip is removed.
  if (!hasClip) return <Empty studio={studio} lang={lang} />;
  return (
    <>
      <Stage studio={studio} lang={lang} />
      {isExporting ? (
        <Exporting studio={studio} lang={lang} />
      ) : (
        <Desk studio={studio} lang={lang} tool={tool} onTool={onTool} />
      )}
    </>
  );
}

function Empty({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
  // The desk isn't mounted on this page, so reading the first films has to be shown here, and the
  // button rests meanwhile.
  const isPreparing = useStore(studio, ({ preparing }) => preparing);
  return (
    <div className="zs-empty">
      <span className="id-mark" aria-hidden="true">
        <Play />
      </span>
      <h2>{texts.empty}</h2>
      <p>{texts.hint}</p>
      <ClipPicker studio={studio} lang={lang}>
        {(open) => (
          <Pill kind="main" icon={<Clapperboard />} disabled={isPreparing} onClick={open}>
            {texts.import}
          </Pill>
        )}
      </ClipPicker>
      {isPreparing && <LoadingIndicator label={texts.preparing} />}
    </div>
  );
}
