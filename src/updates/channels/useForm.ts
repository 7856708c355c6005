import { type SubmitEvent, useState } from "react";
import { useStore } from "../../core/store";
import { channels } from "../app";

/** A form that says itself why its task failed; the task gives the words. */
export function useForm<Choice = never>(task: (choice?: Choice) => Promise<string>) {
  const [error, setError] = useState("");
  const run = async (choice?: Choice) => {
    setError("");
    setError(await task(choice));
  };
  const submit = (event: SubmitEvent) => {
    event.preventDefault();
    void run();
  };
  return { error, run, submit };
}

/** Whether an action of a channel is under way. */
export const useBusy = () => useStore(channels, ({ busy }) => busy);
