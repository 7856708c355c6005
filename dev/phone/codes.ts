// Reads codes off pictures. It is large, so the page fetches it with the first picture only.
import jsQR from "jsqr";
import type {} from "./camera";

window.readCode = ({ data, width, height }) => jsQR(data, width, height)?.data;
