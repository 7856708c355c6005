import { type CSSProperties, type ReactNode, useEffect, useEffectEvent, useRef, useState } from "react";
import { Layer } from "../../ui/layers";
import { canDraw3d } from "./canDraw3d";
import { Glyph } from "./Glyph";
import { effectsMode } from "./mode";
import { useEffectsRoom } from "./room";
import "./Show.css";

/** How long a card stands that has no scene. */
const CARD_MS = 2_600;

interface SceneRun {
  lite: boolean;
  /** called when the scene came to its end, or with false when it gave up */
  done(shown: boolean): void;
}

interface RunningScene {
  stop(): void;
  /** the colour that it stands before */
  ground?: string | undefined;
}

interface SceneProps {
  /** Loads what draws it, and gives how to start it on the canvas. */
  load(): Promise<(canvas: HTMLCanvasElement, run: SceneRun) => RunningScene>;
  /** nothing but cards any more */
  onlyCards?: boolean;
  /** hears what can't be shown as a scene after all */
  onGiveUp?: () => void;
  onEnd(): void;
}

interface ShowProps extends SceneProps {
  /** Another one is another showing. */
  id: number;
  scope: "gift" | "entrance";
  /** above the dialog from which it was sent */
  fromAfar?: boolean;
  glyph: string;
  look?: string;
  /** who and what, in a line */
  children: ReactNode;
}

/** The room opens along the cut, and what happens stands in the opening. A tap ends it. */
export function Show({ id, scope, fromAfar = false, glyph, look = "", children, ...scene }: ShowProps) {
  const [opening, setOpening] = useState<RunningScene>();
  const { dock } = useEffectsRoom();
  const { onEnd } = scene;
  return (
    <Layer key={String(fromAfar)} level="sheet" scope={scope} fromAfar={fromAfar} onBack={onEnd}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the layer hears Escape and the step back */}
      <div
        className={`rm-show is-${scope}${opening ? " is-open" : ""}`}
        role="status"
        aria-live="polite"
        onClick={() => onEnd()}
      >
        {opening && <Cut ground={opening.ground} />}
        <Scene key={id} {...scene} onRun={setOpening} />
        <p className={`rm-caption is-${look}`}>
          <Glyph glyph={glyph} />
          <span>{children}</span>
        </p>
      </div>
      {opening && dock}
    </Layer>
  );
}

function Cut({ ground }: Pick<RunningScene, "ground">) {
  if (!ground) return <span className="rm-cut" />;
  return <span className="rm-cut has-ground" style={{ "--ground": ground } as CSSProperties} />;
}

/** One showing. `onRun` hears its scene when that runs, and nothing when there is only a card. */
function Scene({ load, onlyCards = false, ...hear }: SceneProps & { onRun(scene: RunningScene | undefined): void }) {
  const [{ mode, lite }] = useState(effectsMode);
  const [isCard, setIsCard] = useState(onlyCards || mode === "card");
  const canvas = useRef<HTMLCanvasElement>(null);
  const loadScene = useEffectEvent(load);
  const onRun = useEffectEvent(hear.onRun);
  const onEnd = useEffectEvent(hear.onEnd);
  const onGiveUp = useEffectEvent(() => hear.onGiveUp?.());

  useEffect(() => {
    if (!isCard) return;
    onRun(undefined);
    const timer = setTimeout(() => onEnd(), CARD_MS);
    return () => clearTimeout(timer);
  }, [isCard]);

  useEffect(() => {
    const place = canvas.current;
    if (!place) return;
    let isOver = false;
    let running: RunningScene | undefined;
    const giveUp = () => {
      if (isOver) return;
      onGiveUp();
      setIsCard(true);
    };
    const begin = async () => {
      if (!canDraw3d()) return giveUp();
      const start = await loadScene();
      if (isOver) return;
      running = start(place, {
        lite,
        done(shown) {
          if (isOver) return;
          if (shown) onEnd();
          else giveUp();
        },
      });
      onRun(running);
    };
    begin().catch(giveUp);
    return () => {
      isOver = true;
      running?.stop();
    };
  }, [lite]);

  return isCard ? null : <canvas ref={canvas} className="rm-canvas" />;
}
