// The interface: letters, pictures, round panels, rims, soft shadows and frosted glass, all in one draw call.
#ifdef VERTEX
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec2 local;
layout(location = 3) in vec4 shape;     // half width, half height, radius, width of rim or shadow (glass: how much of it is there)
layout(location = 4) in vec4 clip;      // centre, half size
layout(location = 5) in float clipRadius;
layout(location = 6) in vec4 tint;
layout(location = 7) in float kind;

uniform mat4 canvas;
out vec2 pictureUv, from, onCanvas;
out vec4 paint;
flat out vec4 form, clipped;
flat out vec2 kinds;

void main() {
    pictureUv = uv;
    from = local;
    onCanvas = position - clip.xy;
    paint = tint;
    form = shape;
    clipped = clip;
    kinds = vec2(kind, clipRadius);
    gl_Position = canvas*vec4(position, 0, 1);
}
#else
in vec2 pictureUv, from, onCanvas;
in vec4 paint;
flat in vec4 form, clipped;
flat in vec2 kinds;
out vec4 color;
uniform sampler2D surface, frost;
uniform vec2 texel;                     // of the picture that is drawn into

// Distance to the edge of a rectangle with round corners; negative inside.
float edge(vec2 p, vec2 half_, float radius) {
    vec2 q = abs(p) - half_ + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

void main() {
    float kind = kinds.x, a = 1.0;
    vec4 c = paint;
#if defined(GLASS)
    c = vec4(mix(texture(frost, gl_FragCoord.xy*texel).rgb, c.rgb, c.a), 1.0);
#elif !defined(PLAIN)
    if (kind < 0.5) c *= texture(surface, pictureUv);
    if (kind > 0.5 || form.z > 0.0)
#endif
    {
        float d = edge(from, form.xy, form.z), pixel = max(fwidth(from.x) + fwidth(from.y), 1e-6)*0.5;
        a = clamp(0.5 - d/pixel, 0.0, 1.0);
#ifdef GLASS
        a *= form.w;
#else
        if (kind > 2.5) {                       // a shadow
            a = 1.0 - smoothstep(-form.w, form.w, d);
            a *= a;
        } else if (kind > 1.5)                  // a rim
            a *= clamp((d + form.w)/pixel + 0.5, 0.0, 1.0);
#endif
    }
    if (clipped.z < 1e5) a *= clamp(0.5 - edge(onCanvas, clipped.zw, kinds.y), 0.0, 1.0);
    color = vec4(c.rgb, c.a*a);
}
#endif
