/*
 * Puts the boards on the page: those not marked `alone`, or just the one that the address names.
 * Mode and language are read once from the address and set on the document element before
 * rendering. The links change them by loading a new address, so React keeps no state here.
 */
import { createRoot } from "react-dom/client";
import "../../src/ui/base.css";
import { boards } from "./boards";
import "./kit.css";

// The kit in all its states. `/dev/kit/?board=rows&mode=light&lang=en` shows one board alone.

const wanted = new URLSearchParams(location.search);
const mode = wanted.get("mode") ?? "dark";
const lang = wanted.get("lang") ?? "ar";
const page = document.documentElement;
page.dataset.mode = mode;
page.lang = lang;
page.dir = lang === "ar" ? "rtl" : "ltr";

/**
 * Starts from a copy of the present parameters, so a link changes only what it names: at
 * `?lang=en`, `address({ mode: "light" })` gives `?lang=en&mode=light`.
 */
function address(changes: Record<string, string>): string {
  const next = new URLSearchParams(wanted);
  for (const [name, value] of Object.entries(changes)) next.set(name, value);
  return `?${next}`;
}

function Kit() {
  const one = wanted.get("board");
  return (
    <div className="v2">
      {!one && (
        <nav className="kit-nav" dir="ltr">
          <a href={address({ mode: mode === "dark" ? "light" : "dark" })}>{mode === "dark" ? "Light" : "Dark"}</a>
          <a href={address({ lang: lang === "ar" ? "en" : "ar" })}>{lang === "ar" ? "English" : "العربية"}</a>
          {Object.keys(boards).map((name) => (
            <a key={name} href={address({ board: name })}>
              {name}
            </a>
          ))}
        </nav>
      )}
      {Object.entries(boards).map(
        ([name, Board]) =>
          (name === one || (!one && !Board.alone)) && (
            <main key={name} className="zv-page">
              <Board.Page />
            </main>
          ),
      )}
    </div>
  );
}

const root = document.getElementById("root");
if (root) createRoot(root).render(<Kit />);
