/*
 * Shows the active audio output as a call key and opens a menu of the routes. The output store
 * holds both, so key and menu follow the same `active`. A press first loads the routes and opens
 * the menu once that is done; a choice goes back to the store, and the menu closes when it
 * settles.
 */
import { Bluetooth, Check, Ear, Headphones, Volume2 } from "lucide-react";
import { type ReactNode, useState } from "react";
import type { AudioRouteId } from "../../core/native/runtime";
import { useStore } from "../../core/store";
import type { createAudioOutput } from "../../media/link/audioOutput";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { CallKey } from "./CallKey";
import "./OutputKey.css";

type AudioOutput = ReturnType<typeof createAudioOutput>;

/**
 * Icon and title for each route, shared by the key and the menu.
 */
const OUTPUTS: Record<AudioRouteId, [icon: ReactNode, title: string]> = {
  // not translated: the name of the technology
  bluetooth: [<Bluetooth key="bluetooth" />, "Bluetooth"],
  wired: [<Headphones key="wired" />, "سماعة سلكية"],
  speaker: [<Volume2 key="speaker" />, "مكبر الصوت"],
  earpiece: [<Ear key="earpiece" />, "سماعة الأذن"],
};
/**
 * The fallback is for an id at runtime that the type does not know: it gets the ear's icon and
 * title where reading the pair would otherwise throw.
 */
export const outputOf = (id: AudioRouteId) => OUTPUTS[id] ?? OUTPUTS.earpiece;

/** Chooses where the call is heard. */
export function OutputKey({ output }: { output: AudioOutput }) {
  const active = useStore(output, ({ active }) => active);
  // Set to true only after loadAudioRoutes resolves, so the menu is not drawn before the loading
  // has ended.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <CallKey
        icon={outputOf(active)[0]}
        text="مخرج الصوت"
        label="اختيار مخرج الصوت"
        isOn={active !== "earpiece"}
        onClick={() => void (isOpen ? setOpen(false) : output.loadAudioRoutes().then(() => setOpen(true)))}
      />
      {isOpen && <OutputMenu output={output} onClose={() => setOpen(false)} />}
    </>
  );
}

function OutputMenu({ output, onClose }: { output: AudioOutput; onClose(): void }) {
  // The tick follows the store and not the press, so a route is marked only once the store says it
  // is active. The menu closes after a failed choice too.
  const { routes, active } = useStore(output);
  useStepBack(true, onClose);
  return (
    <div className="cl2-outs" role="menu" aria-label="مخرج الصوت">
      {routes.map(({ id, name }) => (
        <button
          key={id}
          type="button"
          role="menuitemradio"
          aria-checked={id === active}
          onClick={() => void output.chooseAudioRoute(id).finally(onClose)}
        >
          {outputOf(id)[0]}
          <span {...noI18n(id === "bluetooth")}>
            {id === "bluetooth" && name ? `Bluetooth · ${name}` : outputOf(id)[1]}
          </span>
          <span className={id === active ? "zv-tick is-on" : "zv-tick"} aria-hidden="true">
            {id === active && <Check />}
          </span>
        </button>
      ))}
    </div>
  );
}
