/*
 * Draws interface shapes in one program and blurs pictures in another. Each vertex carries a
 * number whose low three bits choose a picture, a plain colour or a plate; for a plate, the higher
 * bits find its nine texels in `looks`, 64 plates to a row. So 565 is kind 5 and plate 70, which
 * starts at texel 54 of row 1. The vertex stage reads these texels and passes them on flat, so the
 * fragment stage fetches none of them. Whatever fills `looks` must keep the same order of texels.
 */
#pragma once
// The code that runs on the graphics device for the interface. `Painter` feeds it.

namespace Engine::Shaders {

/// Pictures, letters and plates in one program, so that they go in one draw.
inline const char* interfaceVertex = R"(
layout(location = 0) in vec4 at;
layout(location = 1) in vec2 placeIn;
layout(location = 2) in vec4 colourIn;
layout(location = 3) in float kindIn;
uniform highp sampler2D looks;
out vec2 place;
out vec4 colour;
flat out int kind;
flat out vec4 shape, more, top, base, lipColour, frameColour, ringColour, shadowColour;
flat out float softness;
void main() {
    gl_Position = at;
    place = placeIn; colour = colourIn;
    int number = int(kindIn + .5);
    kind = number & 7;
    shape = more = top = base = lipColour = frameColour = ringColour = shadowColour = vec4(0);
    softness = 0.;
    if (kind != 5) return;
    number >>= 3;
    ivec2 from = ivec2(number % 64 * 9, number / 64);
    shape = texelFetch(looks, from, 0);
    more = texelFetch(looks, from + ivec2(1, 0), 0);
    softness = texelFetch(looks, from + ivec2(2, 0), 0).x;
    top = texelFetch(looks, from + ivec2(3, 0), 0);
    base = texelFetch(looks, from + ivec2(4, 0), 0);
    lipColour = texelFetch(looks, from + ivec2(5, 0), 0);
    frameColour = texelFetch(looks, from + ivec2(6, 0), 0);
    ringColour = texelFetch(looks, from + ivec2(7, 0), 0);
    shadowColour = texelFetch(looks, from + ivec2(8, 0), 0);
}
)";

// `Distance` is negative inside a rounded box, and `Inside` turns it into cover across one pixel:
// .5 on the edge, 1 from half a pixel inwards. `Plate` must set `pixel` before it calls `Inside`.
// It lays shadow, ring, lip and face from back to front with `Over`, which needs colours already
// multiplied by their alpha. With a lip of 4 and a half height of 20, the face has half height 18
// and sits 2 higher, so 4 of the lip shows below.
inline const char* interfaceFragment = R"(
uniform sampler2D picture0, picture1, picture2, picture3;
uniform vec4 tint;      // alpha: brightness
uniform float grey;
in vec2 place;
in vec4 colour;
flat in int kind;
flat in vec4 shape, more, top, base, lipColour, frameColour, ringColour, shadowColour;
flat in float softness;
out vec4 result;

float Distance(vec2 p, vec2 halfSize, float radius) {
    radius = clamp(radius, 0., min(halfSize.x, halfSize.y));
    vec2 q = abs(p) - halfSize + radius;
    return min(max(q.x, q.y), 0.) + length(max(q, 0.)) - radius;
}
float pixel;
float Inside(float distance) { return clamp(.5 - distance / pixel, 0., 1.); }
vec4 Over(vec4 upper, vec4 lower) { return upper + lower * (1. - upper.a); }

vec4 Plate() {
    pixel = max(length(vec2(dFdx(place.x), dFdy(place.x))), 1e-5);
    vec2 extent = shape.xy;
    float radius = shape.z, lip = shape.w, rim = more.x, frame = more.y;
    vec4 c = vec4(0);
    float whole = Distance(place, extent, radius);
    if (shadowColour.a > 0.) {
        float soft = max(softness, pixel);
        float d = Distance(place + vec2(0, more.w), extent, radius + soft * .5);
        float t = clamp(.5 - d / soft * .5, 0., 1.);
        c = shadowColour * (t * t * (3. - 2. * t));
    }
    if (more.z > 0.) c = Over(ringColour * Inside(whole - more.z), c);
    if (lip > 0.) c = Over(lipColour * Inside(whole), c);

    vec2 faceSize = vec2(extent.x, extent.y - lip * .5), p = place - vec2(0, lip * .5);
    float face = Distance(p, faceSize, radius);
    vec2 inner = faceSize - frame;
    vec4 filling = mix(base, top, clamp(.5 + .5 * p.y / max(inner.y, 1e-5), 0., 1.));
    if (frame > 0.) filling = mix(frameColour, filling, Inside(Distance(p, inner, radius - frame)));
    if (rim > 0.) {
        float light = .5 * (1. - Inside(Distance(p + vec2(0, rim), faceSize - vec2(rim * .25, 0), radius)));
        filling.rgb = mix(filling.rgb, vec3(filling.a), light);
    }
    c = Over(filling * Inside(face), c);
    return c;
}

void main() {
    vec4 c = colour;
    if (kind == 0) c *= texture(picture0, place);
    else if (kind == 1) c *= texture(picture1, place);
    else if (kind == 2) c *= texture(picture2, place);
    else if (kind == 3) c *= texture(picture3, place);
    else if (kind == 5) c = Plate();
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(.299, .587, .114))), grey) * tint.rgb * tint.a;
    result = c;
}
)";

// Makes one triangle that covers the whole target from the vertex number alone. Numbers 0, 1 and 2
// give positions (-1,-1), (3,-1) and (-1,3); what sticks out is cut off, and `uv` runs from 0 to 1
// across the target.
inline const char* blurVertex = R"(
out vec2 uv;
void main() {
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
    gl_Position = vec4(uv * 2. - 1., 0, 1);
}
)";

/// Nine taps in four reads between the texels and one in the middle.
inline const char* blurFragment = R"(
uniform sampler2D picture;
uniform vec2 along;
uniform float white;
in vec2 uv;
out vec4 result;
void main() {
    vec4 c = texture(picture, uv) * .2270270;
    c += (texture(picture, uv + along * 1.3846154) + texture(picture, uv - along * 1.3846154)) * .3162162;
    c += (texture(picture, uv + along * 3.2307692) + texture(picture, uv - along * 3.2307692)) * .0702703;
    result = mix(c, vec4(1), white);
}
)";

}
