layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec4 aColour;
layout(location = 3) in vec4 aKind;     // material, wear, dirt, glow
#ifdef PARTS   // each vertex names its part
layout(location = 9) in vec2 aPart;
layout(std140) uniform Parts { vec4 uPart[1000]; };   // five rows for each
#define aRowX uPart[int(aPart.x) * 5]
#define aRowY uPart[int(aPart.x) * 5 + 1]
#define aRowZ uPart[int(aPart.x) * 5 + 2]
#define aTint uPart[int(aPart.x) * 5 + 3]
#define aMore uPart[int(aPart.x) * 5 + 4]
#else
layout(location = 4) in vec4 aRowX;     // one set for each copy
layout(location = 5) in vec4 aRowY;
layout(location = 6) in vec4 aRowZ;
layout(location = 7) in vec4 aTint;     // colour, and how far leaves give way to the player's machine
layout(location = 8) in vec4 aMore;     // dirt, shown, lights, receives shadows
#endif
layout(location = 11) in vec4 aStep;    // how a vertex travels to the next place on its belt, and the turn in radians
uniform mat4 uView;
centroid out vec3 vAway, vNormal, vLocal, vLocalNormal, vColour;
centroid out vec4 vKind;                // dirt of the copy, wear, dirt, glow
centroid out vec4 vMore;                // open sky, receives shadows, shown, lights
flat out int vMaterial;
flat out mat3 vTurn;
flat out float vGivesWay;
#ifdef BELT
uniform float _VertexDeformationAmount;
#endif

#if DETAIL > 0
// Away from the line through a machine, but for what lies near the root.
vec3 giveWay(vec3 leaf, float height) {
  vec3 front = uPusher[1].xyz, way = uPusher[2].xyz - front;
  vec3 from = leaf - nearestOn(front, way, leaf);
  return leaf + normalize(from) * max(uPusher[1].w - length(from), 0.0) * min(height * 4.0, 1.0) * aTint.a;
}
#endif

void main() {
  vec3 at = aPosition, n = aNormal;
#ifdef BELT
  float way = fract(_VertexDeformationAmount), s = sin(aStep.w * way), c = cos(aStep.w * way);
  at += aStep.xyz * way;
  n.yz = vec2(n.y * c - n.z * s, n.y * s + n.z * c);
#endif
  vec4 p = vec4(at, 1.0);
  vec3 world = vec3(dot(aRowX, p), dot(aRowY, p), dot(aRowZ, p));
  vTurn = transpose(mat3(aRowX.xyz, aRowY.xyz, aRowZ.xyz));
  vNormal = vTurn * n;
  vMaterial = int(aKind.x * 255.0 + 0.5);
#if DETAIL > 0
  if (vMaterial == 15) {   // leaves sway
    float gust = sin(uEye.w * 1.7 + world.x * 0.6 + world.z * 0.4) + 0.35 * uWind.w * sin(uEye.w * 5.3 + world.x * 2.1 + world.z * 1.7);
    world.xz += (0.012 * gust * uWind.z + 0.006 * uWind.xy * uWind.z * uWind.z) * at.y;
    if (distance(world, uPusher[0].xyz) < uPusher[0].w) world = giveWay(world, at.y);
  }
#endif
#if !defined PARTS && !defined BELT && !defined GROUND
  const float WITHIN = 0.03;   // the foot that stays of a faded house would flicker in its neighbour's side wall
  world -= vNormal * WITHIN * (1.0 - min(aMore.y, 1.0));
#endif
  vLocal = aPosition;
  vLocalNormal = aNormal;
#ifdef GROUND
  vColour = aColour.rgb;   // weights, not a colour
#else
  vColour = aColour.rgb * aTint.rgb;
#if DETAIL > 0
  vColour = pow(vColour, vec3(2.2));
#else
  vColour *= vColour * (0.75 + 0.25 * vColour);   // almost the same, and software rendering has it sooner
#endif
#endif
  vGivesWay = aTint.a;
  vKind = vec4(aMore.x, aKind.yzw);
  vMore = vec4(aColour.a, aMore.w, aMore.y, aMore.z);
  vAway = world - uEye.xyz;   // the world's large numbers would let near surfaces flicker
  gl_Position = uView * vec4(vAway, 1.0);
}
