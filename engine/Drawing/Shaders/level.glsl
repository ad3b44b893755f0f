// Surfaces that never move, with baked light. Texture x tint, lit by light map x light per corner: one of the two is always white.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 lightUv;
layout(location = 4) in vec4 tint;
layout(location = 5) in vec4 mark;

out vec3 at, facing;
out vec2 wallUv, mapUv;
out vec4 light, paint;

void main() {
    at = position;
    facing = normal.xyz;
    wallUv = uv;
    mapUv = lightUv;
    light = mark;
    paint = vec4(tint.rgb*tint.rgb, tint.a);
    gl_Position = viewProjection*vec4(position, 1);
}
#else
in vec3 at, facing;
in vec2 wallUv, mapUv;
in vec4 light, paint;
out vec4 color;
uniform sampler2D surface, lightMap;
uniform sampler2DShadow movingMap;

void main() {
    vec4 tex = texture(surface, wallUv);
    vec3 albedo = tex.rgb*tex.rgb*paint.rgb;                             // squared: near enough to linear
#ifdef DETAIL
    albedo *= 0.62 + 0.48*texture(surface, wallUv*0.171 + 0.37).g;       // hides that the texture repeats
#else
    albedo *= 0.97;
#endif
    vec4 baked = texture(lightMap, mapUv)*light;
    vec3 ambient = baked.rgb*baked.rgb*2.0, n = normalize(facing);
    float sun = baked.a*max(dot(n, -sunDir.xyz), 0.0);
#ifdef SHADOW
    if (sun > 0.0) sun *= shadeSoft(movingMap, (movingShadow*vec4(at, 1)).xyz, texels.x, 0.0006);
#endif
    vec3 c = albedo*(ambient + sunColor.rgb*sun + lamps(n, at, 0.4));
#ifdef POLISH
    {
        vec3 v = normalize(eye.xyz - at), r = reflect(-v, n);
        vec3 sky = mix(vec3(0.62, 0.52, 0.40), vec3(0.50, 0.68, 0.90), clamp(r.y*1.6 + 0.25, 0.0, 1.0));
        float edge = 0.05 + 0.95*pow(clamp(1.0 - dot(n, v), 0.0, 1.0), 4.0);
        c += paint.w*(edge*sky*(0.35 + ambient) + sunColor.rgb*sun*pow(max(dot(r, -sunDir.xyz), 0.0), 60.0));
    }
#endif
#ifdef DECAL
    color = vec4(tone(haze(c, at)), tex.a);
#else
    color = vec4(tone(haze(c, at)), 1.0);
#endif
}
#endif
