import { errorText } from "../../core/errors/text";
import { useTask } from "../../ui/useTask";

const wasCancelled = (error: unknown) => /cancel|إلغاء/i.test(errorText(error, ""));

/** Asks the phone for one thing at a time: a photo, a place, a contact. Whoever backs out of it sees no error. */
export function useAsk(disabled: boolean) {
  const { busy, error, run, setError } = useTask();
  const ask = (task: () => Promise<void>) => {
    if (busy || disabled) return;
    const quietly = async () => {
      try {
        await task();
      } catch (failure) {
        if (!wasCancelled(failure)) throw failure;
      }
    };
    void run(quietly, "تعذرت العملية.");
  };
  return { ask, busy, error, setError };
}
