/*
 * Keeps a picture for a ticket in local storage and gives it out as an object address. The picture
 * is read back on mounting or chosen through `picker`; a second effect turns whichever is set into
 * `address`. Outside tickets nothing is read or listened for.
 */
import { type RefObject, useEffect, useRef, useState } from "react";
import { localRead, localWrite } from "../../core/app";
import { chatRef } from "../../core/chatRef";
import { listen } from "../../core/events";
import type { Thread } from "../thread/types";

const LARGEST = 5 * 1024 * 1024;

export interface TicketWall {
  /** the picture's object address; empty without one */
  address: string;
  picker: RefObject<HTMLInputElement | null>;
  choose(file: File): void;
  remove(): void;
}

/** A support ticket has a picture of its own behind it, kept on the phone. */
export function useTicketWall(thread: Thread): TicketWall {
  const { scope, scopeId, me } = thread.chat;
  // The user's id is part of the key, so two accounts on one device don't share a picture.
  const key = `wall:${me.id}:${chatRef(scope, scopeId)}`;
  const picker = useRef<HTMLInputElement>(null);
  const [picture, setPicture] = useState<Blob>();
  const [address, setAddress] = useState("");

  useEffect(() => {
    if (scope !== "ticket") return;
    let isCurrent = true;
    // The read may end late: after the clean-up its result is dropped, and a picture chosen
    // meanwhile wins over the kept one.
    void localRead(key).then((kept) => {
      if (isCurrent && kept instanceof Blob) setPicture((chosen) => chosen ?? kept);
    });
    const stopListening = listen("wallpaper", (chat) => {
      if (chat === chatRef(scope, scopeId)) picker.current?.click();
    });
    return () => {
      isCurrent = false;
      stopListening();
    };
  }, [scope, scopeId, key]);

  // An object address holds its blob in memory until revoked, so each one is released when the
  // picture changes or the component goes.
  useEffect(() => {
    if (!picture) return;
    const made = URL.createObjectURL(picture);
    setAddress(made);
    return () => {
      URL.revokeObjectURL(made);
      setAddress("");
    };
  }, [picture]);

  return {
    address,
    picker,
    choose(file) {
      if (file.size > LARGEST) return thread.actions.showError("الخلفية حتى 5MB.");
      thread.actions.showError("");
      setPicture(file);
      void localWrite(key, file);
    },
    remove() {
      setPicture(undefined);
      // The null left here isn't a `Blob`, so the next read takes it for no picture.
      void localWrite(key, null);
    },
  };
}
