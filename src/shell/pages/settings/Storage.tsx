/*
 * Connects the storage settings to the app-wide notifier, holding no state itself.
 */
import { StorageSettings } from "../../../settings/pages/StorageSettings";
import { notify } from "../../../state/app";

export const Storage = () => <StorageSettings onNotify={notify} />;
