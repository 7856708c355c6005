import type { LocalNotificationsPlugin } from "@capacitor/local-notifications";
import { device } from "../../../core/app";
import { nativePlugin } from "../../../core/native/shell";
import { inOwnLanguage } from "../../../settings/language/builtIn";
import { createReminders } from "./reminders";

// Here from the start: reminders have to go with their account, whether or not anybody looks at the tasks.

export const { scheduleTaskReminders, areSet, follow } = createReminders({
  ...device,
  notifications: nativePlugin<LocalNotificationsPlugin>("LocalNotifications"),
  translate: inOwnLanguage,
});
follow();
