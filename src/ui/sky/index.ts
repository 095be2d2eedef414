export { Firefly } from './Firefly';
export { NightSky } from './NightSky';
export { StarField } from './StarField';
export { Swarm } from './Swarm';
export { seeded, TRANSITION, WARP_MS } from './skyData';
export { WanderingFireflies } from './WanderingFireflies';
