import { useState } from "react";
import { cached } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { LoadFailed } from "../../ui/LoadFailed";
import { Note } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";
import "./IdentityCard.css";

/**
 * What the server keeps for this account at a path. Without a network it is the last answer, and the fresh one comes
 * with the connection.
 */
export function useOwn<Answer extends object>(path: string, failure: string) {
  const [answer, setAnswer] = useState<Answer & { offline?: boolean }>();
  const [error, setError] = useState("");
  const load = async () => {
    try {
      setAnswer(await cached<Answer>(path));
      setError("");
    } catch (reason) {
      setError(errorText(reason, failure));
    }
  };
  useLoading(load, Boolean(error || answer?.offline));
  return { answer, setAnswer, error, load };
}

interface MissingProps {
  error: string;
  load(): Promise<void>;
  /** while it is on its way */
  children: string;
}

/** Stands for the answer until there is one: a card with a code on it. */
export function Missing({ error, load, children }: MissingProps) {
  if (error) return <LoadFailed error={error} load={load} />;
  return (
    <>
      <Note>{children}</Note>
      <div className="zv-card-bones is-bones" aria-hidden="true">
        <span>
          <i />
          <i />
          <i />
        </span>
        <i className="is-face" />
      </div>
    </>
  );
}
