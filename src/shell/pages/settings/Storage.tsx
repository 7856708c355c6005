import { StorageSettings } from "../../../settings/pages/StorageSettings";
import { notify } from "../../app";

export const Storage = () => <StorageSettings onNotify={notify} />;
