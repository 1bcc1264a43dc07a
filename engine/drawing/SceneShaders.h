/*
 * Holds the GLSL sources as pieces that only compile once they are joined. The common piece goes
 * first, because most of the others use its toView, eye, horizon, mood, mist or Fog without
 * declaring them; the bones piece goes before a vertex shader that calls Bend. Names such as
 * TEXTURED, LAMPS, WATER or PORTRAIT switch parts on when they are defined ahead of the text, and
 * CRACKED must be defined for both toy shaders or for neither, since it adds a value passed
 * between them. Toys, pictures and faded wholes leave their colour already multiplied by alpha, so
 * blending must expect that.
 */
#pragma once
// The code that runs on the graphics device for everything in the world. Colours are squared on the way in
// and rooted at the end.
#include <utility>

namespace Engine::Shaders {

/// The light of portraits: what the shader calls it, and the global value that it comes from.
constexpr std::pair<const char*, const char*> portraitValues[] = {{"fixedAmbient", "_PortraitFixedAmbient"},
                                                                  {"keyWay", "_PortraitKeyLightDirection"},
                                                                  {"keyLight", "_PortraitKeyLightColor"},
                                                                  {"fillWay", "_PortraitFillLightDirection"},
                                                                  {"fillLight", "_PortraitFillLightColor"}};

inline const char* common = R"(
uniform mat4 toView;        // from the world to the screen's -1 to 1
uniform vec3 eye;
uniform vec3 horizon;       // squared
uniform vec3 mood;
uniform vec4 mist;          // begins at, a metre, distance of the subject, haze
float Fog(vec3 place) {
    float away = length(place - eye);
    float f = 1. - exp(-max(away - mist.x, 0.) * mist.y);
    return min(f * mix(1., .55, clamp(place.y / mist.z, 0., 1.)), .97);
}
)";

/// Bends what follows a figure's bones. Each bone is a dual quaternion, its turn and then its move: blended, they turn
/// about the joint, so that a bent elbow stays as thick as the arm.
inline const char* bones = R"(
#define BONES
layout(location = 5) in vec4 bend;      // two bones, the share of the second, the material's slot
uniform vec4 bones[64];
vec3 Turned(vec3 v, vec4 turn) { return v + 2. * cross(turn.xyz, cross(turn.xyz, v) + turn.w * v); }
void Bend(inout vec3 position, inout vec3 normal) {
    ivec2 at = ivec2(bend.xy * 255. + .5) * 2;
    vec4 turn = bones[at.x], other = bones[at.y];
    float share = dot(turn, other) < 0. ? -bend.z : bend.z;
    turn = turn * (1. - bend.z) + other * share;
    vec4 move = bones[at.x + 1] * (1. - bend.z) + bones[at.y + 1] * share;
    float size = 1. / length(turn);
    turn *= size, move *= size;
    position = Turned(position, turn) + 2. * (turn.w * move.xyz - move.w * turn.xyz + cross(turn.xyz, move.xyz));
    normal = Turned(normal, turn);
}
)";

// Paint replaces the vertex colour by its alpha, and tint multiplies the result. The slot comes as
// a byte scaled to 0 to 1, hence the rounding, and must stay below 16. The place looked up in the
// sun map is moved two texels along the normal, or surfaces would shade themselves. The haze peaks
// just above the upper right of the picture: in the middle q is about 4.4, which leaves a
// twentieth of it. A tint alpha of 0 moves the vertex outside the clip volume, so a triangle
// vanishes when all its corners have such a slot.
inline const char* toyVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normalIn;
layout(location = 2) in vec2 uvIn;
layout(location = 3) in vec4 colourIn;
layout(location = 4) in vec4 surfaceIn;
uniform mat4 toWorld;
uniform mat3 normalToWorld;
uniform mat4 toSun;
uniform float sunTexel;     // metres
uniform vec4 tiling;
#ifdef BONES
uniform vec4 tints[16], paints[16];
#else
uniform vec4 tint, paint;   // multiplied with the colour, and instead of it
#endif
uniform float extraGlow;
out vec3 place, normal, sunPlace;
out mediump vec3 colour, haze;
out mediump vec4 surface;
out vec2 uv;
out mediump float opacity;
#ifdef CRACKED
out vec3 own;               // where it is on the thing itself
#endif
void main() {
#ifdef CRACKED
    own = position;
#endif
    vec3 at = position, face = normalIn;
#ifdef BONES
    Bend(at, face);
    int slot = int(bend.w * 255. + .5);
    vec4 tint = tints[slot], paint = paints[slot];
#endif
    vec4 world = toWorld * vec4(at, 1);
    place = world.xyz;
    normal = normalize(normalToWorld * face);
    gl_Position = toView * world;
    colour = mix(colourIn.rgb, paint.rgb, paint.a) * tint.rgb;
    opacity = colourIn.a * tint.a;
    surface = surfaceIn;
    surface.y = max(surface.y, extraGlow);
    uv = uvIn * tiling.xy + tiling.zw;
    sunPlace = (toSun * vec4(place + normal * 2. * sunTexel, 1)).xyz;
    vec2 ndc = gl_Position.xy / max(gl_Position.w, 1e-4);
    vec2 off = (ndc - vec2(.75, 1.15)) * vec2(1, .62);
    float q = 1. + 3.2 * dot(off, off);
    haze = vec3(.16, .12, .05) * mist.w / (q * q);
#ifdef BONES
    // Skin that clothes hide, or that is drawn apart.
    if (tint.a == 0.) gl_Position = vec4(2, 2, 2, 1);
#endif
}
)";

// Surface holds gloss, glow, pattern and how far the sun map is ignored. With WATER, a pattern
// above 0.5 gives the size of the waves, so 1 makes about 5 metres; otherwise it sets the strength
// of stripes 0.4 metres wide along z. Texels are divided by their alpha before squaring, because
// they come multiplied with it. PORTRAIT returns early, without sun, lamps, mood or fog. Lit takes
// four soft samples and fades to full light over the last 12 percent of the map, so that its
// border does not show. Glow comes after the lamps and replaces all light with the thing's own
// colour.
inline const char* toyFragment = R"(
in vec3 place, normal, sunPlace;
in mediump vec3 colour, haze;
in mediump vec4 surface;
in vec2 uv;
in mediump float opacity;
uniform vec3 sun;           // towards it
uniform vec3 sunlight, ambientLight;
#ifdef AIR
uniform vec4 air[8];        // things in the air: the place below them, and their radius
uniform int airCount;
#endif
#ifdef PORTRAIT
uniform vec4 fixedAmbient, keyWay, keyLight, fillWay, fillLight;
#endif
uniform float time;         // of the water, in seconds
#ifdef CRACKED
in vec3 own;
uniform float damage;       // from 0 to 1
#endif
#ifdef TEXTURED
uniform sampler2D picture;
#endif
#ifdef LAMPS
uniform vec4 lampPlaces[4]; // and how far each reaches
uniform vec4 lampWays[4];   // and the cosine of half its angle
uniform vec3 lampColours[4];
#endif
#ifdef SUN_MAP
uniform sampler2DShadow sunMap;
uniform float mapStep;
#endif
out vec4 result;

float Lit() {
#ifdef SUN_MAP
    vec3 p = sunPlace * .5 + .5;
    vec2 far = vec2(1, .5) * mapStep, near = vec2(.5, 1) * mapStep;
    float s = texture(sunMap, vec3(p.xy + near, p.z)) + texture(sunMap, vec3(p.xy - near, p.z)) +
              texture(sunMap, vec3(p.xy + vec2(far.x, -far.y), p.z)) +
              texture(sunMap, vec3(p.xy - vec2(far.x, -far.y), p.z));
    vec2 edge = abs(sunPlace.xy);
    return mix(s * .25, 1., smoothstep(.88, 1., max(edge.x, edge.y)));
#else
    return 1.;
#endif
}

#ifdef AIR
/// The soft shade of what is above.
vec3 FromAbove(float up) {
    vec3 light = vec3(1);
    for (int i = 0; i < airCount; ++i) {
        float below = air[i].y - place.y, radius = air[i].w * (1.15 + .12 * below);
        float t = clamp(1. - length(place.xz - air[i].xz) / radius, 0., 1.);
        t *= (2. - t) * step(-.02, below) / (1. + .25 * max(below, 0.));
        light *= mix(vec3(1), vec3(.36, .27, .52), .8 * t * t * clamp(up * 2., 0., 1.));
    }
    return light;
}
#endif
#ifdef LAMPS
vec3 LampLight(vec3 N) {
    vec3 light = vec3(0);
    for (int i = 0; i < 4; ++i) {
        vec3 to = lampPlaces[i].xyz - place;
        float away = length(to) / lampPlaces[i].w, near = max(1. - away * away, 0.), edge = lampWays[i].w;
        to = normalize(to);
        float inside = smoothstep(edge, mix(edge, 1., .35), dot(-to, lampWays[i].xyz));
        light += lampColours[i] * (near * near * inside * clamp(.7 * dot(N, to) + .3, 0., 1.));
    }
    return light;
}
#endif

#ifdef WATER
/// Light that dances on water `size` metres apart; further away it melts into the colour of the sky.
vec3 Water(vec3 a, float size) {
    vec2 q = place.xz / size;
    float t = time / (.5 + .5 * size), away = length(place - eye) / (mist.z * max(size, .7));
    q += .55 * vec2(sin(q.y * 1.1 + t), cos(q.x * .9 - t * .7));
    q += .30 * vec2(sin(q.y * 2.3 - t * 1.1), cos(q.x * 2.1 + t));
    float w = abs(sin(q.x * 1.25) * sin(q.y * 1.15));
    a *= 1. + .10 * sin(q.x * .35 + q.y * .22 + sin(q.y * .3));
    return mix(a, vec3(1), .5 * exp(-1.2 * away) * smoothstep(.11, .02, w));
}
#endif

#ifdef CRACKED
/// Dark where the thing is cracked: at first in a few places, in the end all over.
float Cracks() {
    vec3 q = own * 5.;
    q += .7 * sin(q.yzx * 1.3 + 1.) + .25 * sin(q.zxy * 3.7);
    vec3 off = abs(sin(q));
    float away = min(off.x, min(off.y, off.z)), firm = .5 + .5 * sin(q.x * .6 + q.y * 1.1 - q.z * .8);
    return (1. - smoothstep(.03, .06 + .12 * damage, away)) * smoothstep(0., .2, 1.25 * damage - firm);
}
#endif

void main() {
    float gloss = surface.x, glow = surface.y;
    vec3 a = colour * colour;
    float alpha = opacity;
#ifdef TEXTURED
    vec4 texel = texture(picture, uv);
    vec3 plain = texel.rgb / max(texel.a, 1e-3);
    a *= plain * plain;
    alpha *= texel.a;
#endif
#ifdef WATER
    if (surface.z > .5) a = Water(a, max((surface.z - .51) * 10.2, .1));
    else
#endif
    a *= 1. + surface.z * .163 * sign(fract(place.z * 1.25) - .5);
#ifdef CRACKED
    a *= 1. - .8 * Cracks();
#endif
    vec3 N = normalize(normal), V = normalize(eye - place);
#ifdef PORTRAIT
    float key = clamp(.62 * dot(N, keyWay.xyz) + .38, 0., 1.), fill = clamp(.5 * dot(N, fillWay.xyz) + .5, 0., 1.);
    vec3 light = a * (2. * fixedAmbient.rgb * mix(a + .35, vec3(1), .5 + .5 * key) + key * key * keyLight.rgb +
                      .5 * fill * fillLight.rgb);
    float shine = max(dot(N, normalize(keyWay.xyz + V)), 0.);
    light += gloss * .45 * pow(shine, 32.) * keyLight.rgb;
    light = 1.25 * mix(light, 1.05 * a, glow);
    light = light * (1. + .12 * light) / (1. + .32 * light);
    result = vec4(sqrt(light) * alpha, alpha);
    return;
#else
    float s = mix(Lit(), 1., surface.w);
    float k = clamp(.62 * dot(N, sun) + .38, 0., 1.);
    k = k * k * (1.6 - .6 * k) * s;
    float h = .5 + .5 * N.y;
    vec3 ambient = mix(vec3(.60, .47, .54), vec3(.44, .50, .62), h) * mix(a + .35, vec3(1), .5 + .5 * k) * ambientLight;
    vec3 c = a * (ambient + k * vec3(.80, .67, .46) * sunlight);
    float n = max(dot(N, normalize(sun + V)), 0.), n2 = n * n, n4 = n2 * n2, n8 = n4 * n4, n32 = n8 * n8 * n8 * n8;
    c += s * gloss * (.10 * n8 + .45 * n32);
    float rim = 1. - max(dot(N, V), 0.);
    c += vec3(.80, .88, 1) * (.7 * a + .3) * (.3 * h * rim * rim * rim);
    c *= mood;
#ifdef LAMPS
    c += a * LampLight(N);
#endif
    c = mix(c, 1.05 * a, glow);
    c *= 1.25;
    c = c * (1. + .12 * c) / (1. + .32 * c);
    c = mix(c, horizon, Fog(place)) + haze;
    c = sqrt(c);
#ifdef AIR
    c *= FromAbove(N.y);
#endif
    result = vec4(c * alpha, alpha);
#endif
}
)";

/// Throws shadows into the sun map; what glows throws none.
inline const char* shadowVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 4) in vec4 surfaceIn;
uniform mat4 toWorld;
uniform mat4 toSun;
void main() {
    vec3 at = position;
#ifdef BONES
    vec3 none = at;
    Bend(at, none);
#endif
    gl_Position = surfaceIn.y > .5 ? vec4(2, 2, 2, 1) : toSun * (toWorld * vec4(at, 1));
}
)";
// Empty because the sun map needs depth alone, which the device writes without any help from the
// shader.
inline const char* shadowFragment = "void main() {}";

// The corners are already in world space, so unlike shadowVertex this one has no toWorld and only
// applies toSun. It passes the texture coordinates on, because the outline of the shadow comes
// from the picture and not from the triangles.
inline const char* cutoutShadowVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
uniform mat4 toSun;
out vec2 uv;
void main() { uv = uvIn; gl_Position = toSun * vec4(position, 1); }
)";
// Throws away whatever is less than half opaque, so that no depth is written there and light
// passes through. An alpha of exactly 0.5 still throws a shadow. The limit is fixed here, while
// pictureFragment takes its own from the cutoff uniform, so the two outlines agree only when that
// is 0.5 too.
inline const char* cutoutShadowFragment = R"(
uniform sampler2D picture;
in vec2 uv;
void main() { if (texture(picture, uv).a < .5) discard; }
)";

/// The soft shade where things touch the ground: multiplied in.
inline const char* shadeVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 shadeIn;
out vec2 shade;
void main() { shade = shadeIn; gl_Position = toView * vec4(position, 1); }
)";
// The first part of shade runs from 0 at the rim to 1 in the middle, and the second is the
// strength. Halfway in, 0.5 becomes 0.75 and then 0.56 when squared, which gives a soft rim and a
// broad dark middle. Full depth at strength 0.5 gives (0.68, 0.635, 0.76), a violet shade. White
// at the rim changes nothing when multiplied, so the disc has no visible edge.
inline const char* shadeFragment = R"(
in vec2 shade;
out vec4 result;
void main() {
    float t = clamp(shade.x, 0., 1.);
    t *= 2. - t;
    result = vec4(mix(vec3(1), vec3(.36, .27, .52), t * t * shade.y), 1);
}
)";

/// Pictures that stand in the world: as they are, in the scene's mood and mist.
inline const char* pictureVertex = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 uvIn;
layout(location = 2) in vec4 colourIn;
out vec3 place;
out vec2 uv;
out vec4 colour;
void main() { place = position; uv = uvIn; colour = colourIn; gl_Position = toView * vec4(position, 1); }
)";
// Colours here are not squared, so mood and horizon, which are meant for squared ones, are rooted
// before use: a mood of 0.25 halves the colour. The mist is multiplied by the picture's alpha
// because its colours already are; without that, the clear corners would show as a misty
// rectangle. MASK drops what lies below the cutoff, and FLAT leaves the mist out but keeps the
// mood.
inline const char* pictureFragment = R"(
uniform sampler2D picture;
uniform float cutoff;
in vec3 place;
in vec2 uv;
in vec4 colour;
out vec4 result;
void main() {
    vec4 c = texture(picture, uv) * colour;
#ifdef MASK
    if (c.a < cutoff) discard;
#endif
#ifdef FLAT
    c.rgb *= sqrt(mood);
#else
    c.rgb = mix(c.rgb * sqrt(mood), sqrt(horizon) * c.a, Fog(place));
#endif
    result = c;
}
)";

/// Puts a picture of the whole target on it, faded.
inline const char* wholeVertex = R"(
void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1., 0, 1); }
)";
// Reads the texel with the same pixel coordinates, without filtering, so the picture must match
// the target in size and origin. Opacity scales alpha along with colour, which is right for
// colours multiplied by alpha: at 0.5 an opaque red becomes (0.5, 0, 0, 0.5). Goes with
// wholeVertex, whose three corners span one triangle larger than the screen.
inline const char* wholeFragment = R"(
uniform sampler2D picture;
uniform float opacity;
out vec4 result;
void main() { result = texelFetch(picture, ivec2(gl_FragCoord.xy), 0) * opacity; }
)";

/// Smooths the edges of a finished picture, of which there is a copy below: follows each edge to its ends, and shifts what
/// is seen there by its slant.
inline const char* edgesFragment = R"(
uniform sampler2D picture;
out vec4 result;
float Light(vec4 colour) { return dot(colour, vec4(.3, .5, .2, .3)); }
float Light(vec2 at) { return Light(textureLod(picture, at, 0.)); }
void main() {
    ivec2 p = ivec2(gl_FragCoord.xy);
    float here = Light(texelFetch(picture, p, 0)), up = Light(texelFetch(picture, p + ivec2(0, 1), 0)),
          down = Light(texelFetch(picture, p - ivec2(0, 1), 0)), right = Light(texelFetch(picture, p + ivec2(1, 0), 0)),
          left = Light(texelFetch(picture, p - ivec2(1, 0), 0));
    float contrast = max(max(max(up, down), max(left, right)), here) - min(min(min(up, down), min(left, right)), here);
    if (contrast < .06) discard;
    vec2 pixel = 1. / vec2(textureSize(picture, 0)), at = gl_FragCoord.xy * pixel;
    float upRight = Light(at + pixel), downLeft = Light(at - pixel), upLeft = Light(at + pixel * vec2(-1, 1)),
          downRight = Light(at + pixel * vec2(1, -1));
    bool lies = 2. * abs(up + down - 2. * here) + abs(upLeft + downLeft - 2. * left) + abs(upRight + downRight - 2. * right) >=
                2. * abs(left + right - 2. * here) + abs(upLeft + upRight - 2. * up) + abs(downLeft + downRight - 2. * down);
    float low = lies ? down : left, high = lies ? up : right;
    bool first = abs(low - here) >= abs(high - here);
    float other = first ? low : high, edge = .5 * (here + other), steep = .25 * abs(other - here);
    vec2 along = lies ? vec2(pixel.x, 0) : vec2(0, pixel.y), beyond = (lies ? vec2(0, pixel.y) : vec2(pixel.x, 0)) * (first ? -1. : 1.);
    // How far the edge goes on to both sides, in pixels, and what is there.
    vec2 begin = at + .5 * beyond;
    float back = 0., ahead = 0., atBack = 0., atAhead = 0.;
    for (int i = 0; i < 9 && (abs(atBack) < steep || abs(atAhead) < steep); ++i) {
        float stride = i > 3 ? 2. : 1.;
        if (abs(atBack) < steep) back += stride, atBack = Light(begin - along * back) - edge;
        if (abs(atAhead) < steep) ahead += stride, atAhead = Light(begin + along * ahead) - edge;
    }
    bool turns = ((back < ahead ? atBack : atAhead) < 0.) != (here < edge);
    float slant = turns ? .5 - min(back, ahead) / (back + ahead) : 0.;
    // What is thinner than a pixel has no edge to follow.
    float round = (2. * (up + down + left + right) + upRight + upLeft + downRight + downLeft) / 12.;
    float thin = smoothstep(0., 1., abs(round - here) / contrast);
    result = textureLod(picture, at + beyond * max(slant, .7 * thin * thin), 0.);
}
)";

// Needs no vertex buffer: vertices 0, 1 and 2 become (-1, -1), (3, -1) and (-1, 3), one triangle
// that covers the screen, while at runs from 0 to 1 over the part that is seen. With z equal to w
// it lies at the very end of the depth range, so a depth test must let equal depth pass for it to
// show on a cleared target.
inline const char* skyVertex = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
    gl_Position = vec4(at * 2. - 1., 1, 1);
}
)";
// The gradient rises from horizon, the same colour that Fog blends towards, so distant things melt
// into the sky. It climbs fast at first: halfway up, t is 0.5 and the mix already 0.65. The
// divisor stays at 0.01 or more, so a start at or above the upper edge does not divide by zero.
// The glow sits on the upper edge at 0.86 of the width; scaling x by width to height keeps it
// round, and half a picture height away it is down to about 0.22.
inline const char* skyFragment = R"(
in vec2 at;                 // in parts of the picture
uniform vec3 top;           // squared
uniform vec3 sky;           // where the gradient begins, width to height, glow
out vec4 result;
void main() {
    float t = clamp((at.y - sky.x) / max(1. - sky.x, .01), 0., 1.);
    vec3 c = mix(horizon, top, t * (1.6 - .6 * t));
    vec2 off = vec2((at.x - .86) * sky.y, at.y - 1.);
    c += .28 * sky.z * vec3(.9, .75, .45) * exp(-6. * dot(off, off));
    result = vec4(sqrt(c), 1);
}
)";

}
