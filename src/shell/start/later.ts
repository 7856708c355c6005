import { startAutoPerformanceGovernor } from "../../settings/performance/governor";
import { keepLostFocus } from "../../ui/lostFocus";
import "../../ui/forced.css";
import "../../assist/ai/tasks/watch";

// What helps a page only once it is used.
startAutoPerformanceGovernor();
keepLostFocus();
