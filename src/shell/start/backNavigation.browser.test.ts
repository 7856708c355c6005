/*
 * Drives the back navigation with a place store and the browser's real history, and checks what
 * one step back does to chats, dialogs, pages and scrolling. Each test builds its own phone:
 * changes of the place reach the navigation through a subscription, the phone's button through a
 * captured callback. The tests share one window, so the clean-up has to take the listener and the
 * history state away again.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { listen } from "../../core/events";
import type { Person } from "../../core/records";
import { createPlace, openChat } from "../../state/place/place";
import { startBackNavigation } from "./backNavigation";

const sara = { id: "sara", name: "سارة" } as Person;
const omar = { id: "omar", name: "عمر" } as Person;

/** A phone with the app's own places; its back button says whether the history has something left. */
function startPhone() {
  const place = createPlace();
  const minimise = vi.fn();
  // Does nothing until startBackNavigation registers its handler below. The returned press reads
  // this variable at each call, so it reaches that handler.
  let press = (_canGoBack: boolean) => {};
  const shownChat = () => openChat(place.get(), () => [])?.key;
  const navigation = startBackNavigation({
    chatKey: shownChat,
    closeChat: place.closeChat,
    page: () => place.get().page,
    otherBack: place.back,
    onBackButton(run) {
      press = run;
      return () => {};
    },
    minimise,
  });
  const undo = place.subscribe(navigation.placeChanged);
  onTestFinished(() => {
    undo();
    navigation.end();
    // A zorvaChat left in the state would make the next phone believe that its chat already has an
    // entry.
    history.replaceState(null, "");
  });
  return { place, navigation, minimise, shownChat, press: (canGoBack = false) => press(canGoBack) };
}

/** A layer that takes one back step for itself, as dialogs and sheets do. */
function openDialog() {
  const closed = vi.fn();
  // Cancelling the event makes emit report that the step is taken. The layer stops listening at
  // once, so the next step goes past it.
  const undo = listen("back", (_, event) => {
    event.preventDefault();
    undo();
    closed();
  });
  onTestFinished(undo);
  return closed;
}

const entry = () => history.state?.zorvaChat;
/**
 * history.back() moves later, so a check straight after it would still see the old entry. The
 * listener has to be there before act runs.
 */
const afterPop = (act: () => void) =>
  new Promise<void>((resolve) => {
    // Behind the app's own listener, which was there first.
    addEventListener("popstate", () => resolve(), { once: true });
    act();
  });

test("one back step closes the dialog over a chat, the next one the chat", async () => {
  const { place, press, shownChat } = startPhone();
  place.openPrivateChat(sara);
  const byButton = openDialog();
  press(true);
  expect(byButton).toHaveBeenCalledOnce();
  expect([shownChat(), entry()]).toEqual(["dm:sara", "dm:sara"]);

  // A gesture has already left the chat's entry when popstate arrives, so onPop pushes it again
  // for the chat that stays.
  const byGesture = openDialog();
  await afterPop(() => history.back());
  expect(byGesture).toHaveBeenCalledOnce();
  expect([shownChat(), entry()]).toEqual(["dm:sara", "dm:sara"]);

  await afterPop(() => press(true));
  expect([shownChat(), entry(), place.get().page]).toEqual([undefined, undefined, "friends"]);
});

test("a chat has one entry in the history, however often it opens", async () => {
  const { place, navigation, shownChat } = startPhone();
  const push = vi.spyOn(history, "pushState");
  place.openPrivateChat(sara);
  place.openPrivateChat({ ...sara, name: "سارة العلي" });
  // Home hides the chat but leaves its entry; on friends the chat shows again and finds that
  // entry, so nothing is pushed.
  place.go("home");
  place.go("friends");
  expect(push).toHaveBeenCalledOnce();
  await afterPop(navigation.back);
  expect([shownChat(), entry()]).toEqual([undefined, undefined]);
});

test("one step leaves a chat that opened out of another, and none is spent on a chat left by another way", async () => {
  const { place, press, minimise, shownChat } = startPhone();
  place.openPrivateChat(sara);
  place.openPrivateChat(omar);
  await afterPop(() => press(true));
  expect([shownChat(), entry()]).toEqual([undefined, undefined]);

  place.openPrivateChat(sara);
  // The chat is gone but its entry is still there: the press steps over it and minimises the app
  // as well.
  place.go("home");
  await afterPop(() => press(true));
  expect(minimise).toHaveBeenCalledOnce();
});

test("the list behind a chat keeps its place, and a page that opens with its chat starts at the top", async () => {
  const { place, navigation } = startPhone();
  const page = document.body.appendChild(document.createElement("div"));
  page.style.height = "3000px";
  onTestFinished(() => page.remove());

  window.scrollTo(0, 500);
  // This also changes the page, so the place to return to is the top and not 500. The second chat
  // opens on the same page and returns to 700.
  place.openPrivateChat(sara);
  window.scrollTo(0, 0);
  await afterPop(navigation.back);
  expect(window.scrollY).toBe(0);

  window.scrollTo(0, 700);
  place.openPrivateChat(omar);
  expect(getComputedStyle(document.body).overflowY).toBe("hidden");
  window.scrollTo(0, 0);
  await afterPop(navigation.back);
  expect(window.scrollY).toBe(700);
  expect(getComputedStyle(document.body).overflowY).toBe("visible");
});

test("the back button leads home from everywhere, and then out of the app", () => {
  const { place, press, minimise } = startPhone();
  const here = () => [place.get().page, place.get().section].join(" ");
  const walk = (open: () => void) => {
    open();
    const steps = [here()];
    while (place.get().page !== "home") {
      press();
      steps.push(here());
    }
    return steps;
  };
  expect(walk(() => place.openSettings("language"))).toEqual(["profile language", "profile main", "home main"]);
  expect(walk(() => place.openFrom("studio", "more"))).toEqual(["studio main", "more main", "home main"]);
  expect(walk(() => place.openFrom("market", "more"))).toEqual(["market main", "home main"]);
  expect(walk(() => place.go("support", { ticket: { id: "1" } as never }))).toHaveLength(3);
  place.go("support", { ticket: { id: "1" } as never });
  expect(walk(() => place.go("groups"))).toEqual(["groups main", "home main"]);
  expect(minimise).not.toHaveBeenCalled();
  press();
  expect(minimise).toHaveBeenCalledOnce();
});
