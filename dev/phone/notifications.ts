/**
 * Lets notifications ring by timers: scheduling starts one for each id, and ringing moves the
 * notification from the waiting map to the list of texts that the caller can read. Cancelling
 * stops the timer and forgets the id.
 */
interface Notification {
  id: number;
  title: string;
  body: string;
  schedule?: { at: string | Date };
}

/** The phone's own notifications: those that wait for their time, and those that have rung. */
export function createNotifications() {
  const pending = new Map<number, ReturnType<typeof setTimeout>>();
  const rung: string[] = [];

  function cancel({ notifications }: { notifications: Pick<Notification, "id">[] }): void {
    for (const { id } of notifications) {
      clearTimeout(pending.get(id));
      pending.delete(id);
    }
  }

  return {
    rung,
    answers: {
      checkPermissions: { display: "granted" },
      requestPermissions: { display: "granted" },
      createChannel: {},
      schedule({ notifications }: { notifications: Notification[] }) {
        // An id that still waits is replaced. Otherwise its old timer would ring too, and the map
        // would no longer know it.
        cancel({ notifications });
        for (const { id, title, body, schedule } of notifications) {
          const ring = () => {
            pending.delete(id);
            rung.push(`${title}: ${body}`);
          };
          pending.set(id, setTimeout(ring, schedule ? new Date(schedule.at).getTime() - Date.now() : 0));
        }
        return { notifications };
      },
      cancel,
      getPending: () => ({ notifications: [...pending.keys()].map((id) => ({ id })) }),
    },
  };
}
