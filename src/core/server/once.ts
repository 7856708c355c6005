import { isRefusal } from "./answer";
/**
 * Sends what must not be there twice. Of a try without an answer nobody knows whether it has arrived: the server is asked
 * for it then, and at the latest before the next one.
 */
export function createOnce<Sent>() {
  let isUnsure = false;

  return async (send: () => Promise<Sent>, find: () => Promise<Sent | undefined>): Promise<Sent> => {
    const sent = isUnsure ? await find() : undefined;
    isUnsure = false;
    if (sent !== undefined) return sent;
    try {
      return await send();
    } catch (error) {
      if (isRefusal(error)) throw error;
      const arrived = await find().catch(() => {
        isUnsure = true;
        return undefined;
      });
      if (arrived === undefined) throw error;
      return arrived;
    }
  };
}
