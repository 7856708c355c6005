import { useState } from "react";

/** A consent to what is done with these texts. It doesn't hold for others. */
export function useConsent(...about: string[]): [isGiven: boolean, give: (isGiven: boolean) => void] {
  const subject = JSON.stringify(about);
  const [given, setGiven] = useState<string>();
  return [given === subject, (isGiven) => setGiven(isGiven ? subject : undefined)];
}
