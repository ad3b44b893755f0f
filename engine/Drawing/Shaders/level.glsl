// Surfaces that never move, with baked light. Texture x tint, lit by light map x light per corner: one of the two is always white.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 lightUv;
layout(location = 4) in vec4 tint;
layout(location = 5) in vec4 mark;

#ifdef QUICK
layout(location = 6) in vec4 toCorner;

// Bevels become narrower until they are too thin to be seen, and then they are left out. See LevelFaces.
vec3 sharpened(vec3 p) {
    vec3 way = (toCorner.xyz - step(127.5, toCorner.xyz)*256.0)/2000.0;
    float wide = max(length(way), 1e-4);
    return p + way*clamp(distance(p, eye.xyz)*texels.z/wide*2.0 - 1.0, 0.0, 1.0);
}
#endif

out vec3 at, facing;
out vec2 wallUv, mapUv;
out vec4 light, paint;

void main() {
#ifdef QUICK
    at = sharpened(position);
#else
    at = position;
#endif
    facing = normal.xyz;
    wallUv = uv;
    mapUv = lightUv;
    light = mark;
    paint = vec4(tint.rgb*tint.rgb, tint.a);
    gl_Position = viewProjection*vec4(at, 1);
}
#else
in vec3 at, facing;
in vec2 wallUv, mapUv;
in vec4 light, paint;
out vec4 color;
uniform sampler2D surface, lightMap, dome;
uniform sampler2DShadow movingMap;

#ifdef POLISH
// What the sky shows in that direction, as light again.
vec3 mirrored(vec3 r) {
    r = normalize(r);
    vec3 c = texture(dome, vec2(atan(r.x, r.z)/3.14159265, sign(r.y)*sqrt(abs(r.y)))*0.5 + 0.5).rgb;
    return c*c*(0.9 + 0.8*c);
}
#endif

#ifdef WATER
uniform vec3 zenith, horizon;

// Two layers of ripples drift across each other. Foam lies where paint.w is 1: along walls. Pale water is shallow and lies still.
void main() {
    vec4 baked = texture(lightMap, mapUv)*light;
    vec3 open = baked.rgb*baked.rgb*2.0 + sunColor.rgb*baked.a*0.8, v = eye.xyz - at;
    float l = length(v), t = eye.w;
    vec3 a = texture(surface, at.xz*0.060 + vec2(0.006, 0.011)*t).rgb, b = texture(surface, at.zx*0.170 + vec2(-0.019, 0.013)*t).rgb;
    float calm = smoothstep(0.15, 0.30, paint.r);
    vec3 n = normalize(vec3(a.x + b.x - 1.0, 1.6 + calm*12.0, a.y + b.y - 1.0));
    float glance = 1.0 - max(dot(n, v/l), 0.0), mirror = glance*glance;
    mirror = mix(mirror*mirror*0.62, 0.14 + 0.66*mirror, calm);
    vec3 c = paint.rgb*mix(vec3(0.62, 0.72, 0.70), vec3(0.22, 0.50, 0.72), glance)*(0.72 + 0.5*a.z)*open;
#ifdef POLISH
    vec3 r = reflect(-v/l, n), sky = mirrored(vec3(r.x, abs(r.y) + 0.30*(1.0 - calm), r.z));
#else
    vec3 sky = mix(horizon, zenith*1.5, 0.30 + 0.70*mix(b.z, 1.0 - glance, calm));
#endif
    c = mix(c, sky, mirror);
    float crest = a.z*b.z;              // where two waves meet, the sun glitters
    c += sunColor.rgb*baked.a*smoothstep(0.77, 0.87, crest)*(0.9 - 0.9*calm);
    float foam = paint.w*1.25 + (b.z - 0.6)*0.8 + 0.12*sin(t*0.8 + at.x*0.7 + at.z*0.5);
    c = mix(c, open*0.40, smoothstep(0.70, 0.90, foam)*min(paint.w*2.0, 1.0));
    color = vec4(tone(haze(c, at)), 1);
}
#else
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
        float edge = pow(clamp(1.0 - dot(n, v), 0.0, 1.0), 4.0), pane = smoothstep(0.90, 0.97, paint.w);
        // Glass mirrors the street, the houses on the other side and the sky above them; anything else only gleams.
        float open = mix(1.0, smoothstep(0.10, 0.55, r.y), pane);
        vec3 town = ambient*mix(vec3(0.95, 0.85, 0.70), vec3(0.50, 0.42, 0.34), smoothstep(-0.22, 0.02, r.y));
        r.y = mix(r.y, abs(r.y) + 0.22, pane);
        c += paint.w*((0.05 + 0.95*edge)*(0.35 + ambient)*(1.0 - pane) + pane*(0.30 + 0.60*edge))*mix(town, mirrored(r), open);
        c += paint.w*sunColor.rgb*sun*pow(max(dot(r, -sunDir.xyz), 0.0), 60.0);
    }
#endif
#ifdef DECAL
    color = vec4(tone(haze(c, at)), tex.a);
#else
    color = vec4(tone(haze(c, at)), 1.0);
#endif
}
#endif
#endif
