import {
  AmbientLight,
  type ColorRepresentation,
  DirectionalLight,
  NeutralToneMapping,
  PerspectiveCamera,
  Scene,
  type Vector3Tuple,
  WebGLRenderer,
} from "three";
import { lightSurroundings } from "./surroundings";

export interface Releasable {
  dispose(): void;
}

/** Registers what the graphics card has to let go at the end, and gives it back. */
export type Track = <Part extends Releasable>(part: Part) => Part;

interface DrawingOptions {
  lite: boolean;
  /** the most device pixels drawn for one of the page's */
  sharpness: number;
  /** for a canvas that the page hasn't laid out */
  size: [width: number, height: number];
  exposure: number;
  camera: { fov: number; near: number; far: number };
  lights: { sun: Light; rim: Light; ambient: number };
}

interface Light {
  color: ColorRepresentation;
  intensity: number;
  position: Vector3Tuple;
}

/** A lit, empty scene on a canvas. After `close` nothing of it is left on the graphics card. */
export interface Drawing {
  scene: Scene;
  camera: PerspectiveCamera;
  renderer: WebGLRenderer;
  track: Track;
  render(): void;
  close(): void;
}

export function openDrawing(canvas: HTMLCanvasElement, options: DrawingOptions): Drawing {
  const { lite, size, lights } = options;
  const renderer = new WebGLRenderer({ canvas, alpha: true, antialias: !lite, powerPreference: "high-performance" });
  renderer.setClearColor(0x000000, 0);
  renderer.localClippingEnabled = true;
  renderer.toneMapping = NeutralToneMapping;
  renderer.toneMappingExposure = options.exposure;
  renderer.setPixelRatio(Math.min(window.devicePixelRatio || 1, lite ? 1 : options.sharpness));

  const { fov, near, far } = options.camera;
  const camera = new PerspectiveCamera(fov, 1, near, far);
  const fitCanvas = () => {
    const width = canvas.clientWidth || size[0];
    const height = canvas.clientHeight || size[1];
    renderer.setSize(width, height, false);
    camera.aspect = width / height;
    camera.updateProjectionMatrix();
  };
  fitCanvas();
  window.addEventListener("resize", fitCanvas);

  const parts = new Set<Releasable>();
  const track: Track = (part) => {
    parts.add(part);
    return part;
  };

  const scene = new Scene();
  scene.environment = track(lightSurroundings(renderer)).texture;
  scene.add(directional(lights.sun), directional(lights.rim), new AmbientLight(0xffffff, lights.ambient));

  return {
    scene,
    camera,
    renderer,
    track,
    render: () => renderer.render(scene, camera),
    close() {
      window.removeEventListener("resize", fitCanvas);
      for (const part of parts) part.dispose();
      parts.clear();
      renderer.dispose();
      renderer.forceContextLoss();
    },
  };
}

function directional({ color, intensity, position }: Light): DirectionalLight {
  const light = new DirectionalLight(color, intensity);
  light.position.set(...position);
  return light;
}
