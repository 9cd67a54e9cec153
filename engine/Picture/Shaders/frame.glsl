// What all shaders of one camera's picture share. FrameBlock.cs holds the same values in the same order.
layout(std140) uniform Frame {
  mat4 uBack;           // clip space to the world
  vec4 uEye;            // w: seconds
  vec4 uSunDir;         // towards the sun, at night towards the moon; w: how dark its shadows are
  vec4 uSunLight;       // w: number of sun shadow maps
  vec4 uGroundLight;    // what the ground throws back up; w: haze round lamps
  vec4 uAmbient[6];     // sky light from +x -x +y -y +z -z; w: samples at each pixel's edges; of the second: which windows are lit
  vec4 uFog;            // density, fall-off with height, base height, exposure
  vec4 uFogTint;        // w: fall-off of the layer on the ground
  vec4 uReach;          // how far each sun shadow map reaches
  vec4 uDay;            // 0 night to 1 day, strength of baked shadows, 1 where lamps burn, how wet the roads are
  vec4 uWind;           // direction and strength, w: flutter
  vec4 uMono;           // how far the world has faded to grey, how far the wave has run; 1 where ponds mirror the picture, and where wet ground does
  vec4 uDisc;           // towards the visible sun; w: its strength
  vec4 uMoon;           // towards the moon; w: how bright the stars are
  vec4 uCount;          // lamps, glow of lamps, density of the ground's fog layer, share of the sky's map that is painted
  vec4 uScreen;         // width, height, darkening of the corners, 1 / texels of a shadow map
  mat4 uShadowView[8];  // 0..3 sun, 4 from straight above, 5..6 lamps, 7 what stands on the ground
  vec4 uLampAt[16];     // place and range
  vec4 uLampDir[16];    // direction and cosine of the cone
  vec4 uLampLight[16];  // colour and shadow map
  mat4 uLightMapAt;     // layer of the light map of each tile round the player, or -1; below them the tile in the middle
  vec4 uPaintedLamps;   // light of a street lamp on the ground below it; from where on it comes from light maps
  vec4 uAroundAt;       // where the surroundings were pictured, and how far from there they are mirrored
  vec4 uFarLand;        // from where on the land is darker, and how dark it gets; light in the cab round the eye
  mat4 uPusher;         // the player's machine, to which leaves give way: a ball round all of it, its front, its rear; place and radius;
                        // then half the width of the gap through which one sees it, and the metres to what can hide it.
                        // In [2].w, [3].z and [3].w: the goal of a crane's hook or load, far below all land if there is none
  vec4 uTool;           // what the player works with, and how far round it his own cab gives way; w: 0 for no tool
};
const int ABOVE = 4, BELOW = 7;
const float MAP_DEPTH = 188.6;   // metres from the middle of map BELOW to its top and bottom

// The point of a line that is nearest to a place.
vec3 nearestOn(vec3 end, vec3 line, vec3 at) { return end + line * clamp(dot(at - end, line) / dot(line, line), 0.0, 1.0); }

// The point of a line that a look from the eye passes most closely. All places are as seen from the eye.
vec3 nearestTo(vec3 look, vec3 end, vec3 line) {
  vec3 from = end - look * dot(end, look), along = line - look * dot(line, look);
  return end + line * clamp(-dot(from, along) / max(dot(along, along), 0.01), 0.0, 1.0);
}
