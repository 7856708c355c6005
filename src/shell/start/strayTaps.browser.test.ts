import { expect, onTestFinished, test } from "vitest";
import { dropStrayTaps } from "./strayTaps";

const later = (ms: number) => new Promise((resume) => setTimeout(resume, ms));

function tap(x: number, y: number): void {
  const met = document.elementFromPoint(x, y);
  for (const type of ["pointerdown", "pointerup", "click"])
    met?.dispatchEvent(
      new PointerEvent(type, { bubbles: true, cancelable: true, pointerType: "touch", clientX: x, clientY: y }),
    );
}

test("the second tap of two is not for what has come over a pressed button or in its place, nor does it confirm", () => {
  dropStrayTaps();
  const heard: string[] = [];
  const host = document.body.appendChild(document.createElement("div"));
  onTestFinished(() => host.remove());
  host.style.cssText = "position: fixed; inset: 0; display: grid; grid-template: 1fr / 1fr 1fr";
  const put = (name: string, run = () => {}) => {
    const button = host.appendChild(document.createElement("button"));
    button.addEventListener("pointerdown", () => heard.push(`${name} down`));
    button.onclick = () => {
      heard.push(name);
      run();
    };
    return button;
  };
  const send = put("send", () => send.replaceWith(put("microphone")));
  const other = put("other");
  const place = ({ left, top }: DOMRect) => [left + 20, top + 20] as const;
  const [here, there] = [place(send.getBoundingClientRect()), place(other.getBoundingClientRect())];

  tap(...here);
  tap(...here);
  expect(heard).toEqual(["send down", "send"]);
  tap(...there);
  tap(...there);
  expect(heard.slice(2)).toEqual(["other down", "other", "other down", "other"]);
  tap(...here);
  expect(heard.slice(6)).toEqual(["microphone down", "microphone"]);

  const page = host.appendChild(document.createElement("div"));
  page.style.cssText = "position: fixed; inset: 0; display: grid";
  const ask = put("ask", () => {
    page.inert = true;
    put("yes").style.cssText = "position: fixed; inset: 0";
  });
  page.append(ask);
  tap(...there);
  tap(...there);
  expect(heard.slice(8)).toEqual(["ask down", "ask"]);

  const end = put("end");
  end.dataset.once = "";
  end.style.cssText = "position: fixed; inset: 0";
  tap(...here);
  tap(...here);
  expect(heard.slice(10)).toEqual(["end down", "end"]);
});

test("whoever goes back by press after press gets there", async () => {
  dropStrayTaps();
  const heard: string[] = [];
  const pages = ["chat", "information", "media"].map((name) => {
    const page = document.body.appendChild(document.createElement("button"));
    page.style.cssText = "position: fixed; inset: 0";
    page.onclick = () => {
      heard.push(name);
      page.remove();
    };
    return page;
  });
  onTestFinished(() => {
    for (const page of pages) page.remove();
  });
  for (const _ of pages) {
    tap(20, 20);
    await later(400);
  }
  expect(heard).toEqual(["media", "information", "chat"]);
});
