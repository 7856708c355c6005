import { useEffect, useRef, useState } from "react";
import { errorText } from "../core/errors/text";

interface Task {
  busy: boolean;
  /** why the last one failed, in the person's language */
  error: string;
  /** Runs one task. True when it succeeded and the component that started it still shows. */
  run(task: () => Promise<unknown>, failure: string): Promise<boolean>;
  setError(text: string): void;
}

/** What a dialog does for its person, with the buttons resting meanwhile. */
export function useTask(): Task {
  const [{ busy, error }, setState] = useState({ busy: false, error: "" });
  const shows = useRef(false);
  useEffect(() => {
    shows.current = true;
    return () => {
      shows.current = false;
    };
  }, []);

  const run: Task["run"] = async (task, failure) => {
    setState({ busy: true, error: "" });
    try {
      await task();
      setState({ busy: false, error: "" });
      return shows.current;
    } catch (reason) {
      setState({ busy: false, error: errorText(reason, failure) });
      return false;
    }
  };
  return { busy, error, run, setError: (text) => setState((now) => ({ ...now, error: text })) };
}
