import { ArrowLeft, ArrowRight, CircleAlert, Clapperboard, Play, Upload } from "lucide-react";
import { useEffect, useState } from "react";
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
import { createStudio, isBusy } from "./studio";
import { STUDIO_LEAVING, STUDIO_PROJECT_TEXTS, STUDIO_TEXTS, studioLanguage } from "./texts";
import type { StudioTool } from "./tools";
import "../../ui/dark.css";
import "./studio.css";

interface ZorvaStudioProps {
  /** the code of the interface's language */
  lang?: string;
  onBack(): void;
}

/** Makes a short film out of a few clips, all on the phone. It has the screen to itself. */
export function ZorvaStudio({ lang: code = "ar", onBack }: ZorvaStudioProps) {
  const lang = studioLanguage(code);
  const [studio] = useState(createStudio);
  useEffect(() => studio.open(), [studio]);
  const { ask, dialog } = useConfirm();
  const leave = async () => {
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
        <ErrorLine studio={studio} lang={lang} />
        <Content studio={studio} lang={lang} />
      </section>
      {dialog}
    </Layer>
  );
}

function Header({ studio, lang, onBack }: PartProps & { onBack(): void }) {
  const texts = STUDIO_TEXTS[lang];
  const canExport = useStore(studio, (view) => selectedClip(view) !== undefined && !isBusy(view));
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

function ErrorLine({ studio, lang }: PartProps) {
  const error = useStore(studio, ({ error }) => error);
  const texts = { ...STUDIO_TEXTS[lang], ...STUDIO_PROJECT_TEXTS[lang] };
  return error ? (
    <p className="zs-error" role="alert">
      <CircleAlert />
      {texts[error]}
    </p>
  ) : null;
}

function Content({ studio, lang }: PartProps) {
  const hasClip = useStore(studio, (view) => selectedClip(view) !== undefined);
  const [tool, setTool] = useState<StudioTool>("filters");
  const isExporting = useStore(studio, ({ progress }) => progress !== undefined);
  if (!hasClip) return <Empty studio={studio} lang={lang} />;
  return (
    <>
      <Stage studio={studio} lang={lang} />
      {isExporting ? (
        <Exporting studio={studio} lang={lang} />
      ) : (
        <Desk studio={studio} lang={lang} tool={tool} onTool={setTool} />
      )}
    </>
  );
}

function Empty({ studio, lang }: PartProps) {
  const texts = STUDIO_TEXTS[lang];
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
