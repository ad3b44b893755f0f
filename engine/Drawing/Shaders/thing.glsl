// Everything that moves: light from six sides, sun through the level's own shadow map, a soft rim, polish and skins.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 patternUv;
layout(location = 4) in vec4 tint;
layout(location = 5) in vec4 mark;

#ifdef SKINNED
layout(location = 6) in vec4 bones;
uniform vec4 skeleton[72];              // three rows a bone, into the world
#else
uniform vec4 place[3];
#endif

out vec3 at, facing;
out vec2 detailUv;
#ifdef SKIN
out vec2 skinUv;
#endif
out vec4 marks, paint;

void main() {
    vec4 p = vec4(position, 1);
#ifdef SKINNED
    int a = int(bones.x)*3, b = int(bones.y)*3;
    float w = bones.z/255.0;
    vec4 x = mix(skeleton[a], skeleton[b], w), y = mix(skeleton[a + 1], skeleton[b + 1], w), z = mix(skeleton[a + 2], skeleton[b + 2], w);
#else
    vec4 x = place[0], y = place[1], z = place[2];
#endif
    at = vec3(dot(x, p), dot(y, p), dot(z, p));
    facing = vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz));
    detailUv = uv;
#ifdef SKIN
    skinUv = patternUv;
#endif
    marks = mark;
    paint = vec4(tint.rgb*tint.rgb, tint.a);
    gl_Position = viewProjection*vec4(at, 1);
}
#else
in vec3 at, facing;
in vec2 detailUv;
#ifdef SKIN
in vec2 skinUv;
#endif
in vec4 marks, paint;
out vec4 color;
uniform sampler2D surface, pattern;
uniform sampler2DShadow movingMap, stillMap;
uniform vec3 sides[6];                  // light from right, left, up, down, ahead, back
uniform float sunShare;
uniform vec4 tinge;                     // the material's colour
uniform vec4 skin;                      // polish, metal, free, 1 when there is a skin
uniform vec3 accent;
#ifdef GLEAM
uniform vec4 gleam;                     // along the edges of people; w: 0 near, 1 from afar
#endif

void main() {
    vec3 n = normalize(facing), detail = texture(surface, detailUv).rgb;
#ifdef SKIN
    vec4 tex = texture(pattern, skinUv);
#else
    const vec4 tex = vec4(0);
#endif
#ifdef CUTOUT
    if (tex.a < 0.5)
        discard;
#endif
    vec3 albedo = paint.rgb*mix(vec3(1), detail*detail*1.18, 0.85)*tinge.rgb;
#ifdef SKIN
    // alpha: 0 no skin, below a half it glows, above it shines
    float painted = marks.y*step(0.02, tex.a), shine = tex.a*2.0 - 1.0;
    albedo = mix(albedo, tex.rgb*tex.rgb*marks.w*2.0*tinge.rgb, painted);
    // coloured fittings take the skin's accent, rubber only a breath of it
    float top = max(paint.r, max(paint.g, paint.b)), low = min(paint.r, min(paint.g, paint.b));
    float fitting = skin.w*(1.0 - painted)*smoothstep(0.45, 0.70, (top - low)/(top + 0.004));
    vec3 take = paint.w < 0.15 ? vec3(0.016, 0.019, 0.022) + accent*accent*0.05 : accent*accent*min(1.0, 0.25 + top*1.1);
    albedo = mix(albedo, take, fitting);
#else
    const float painted = 0.0, shine = 0.0;
#endif

    float open = marks.x*marks.x;       // baked occlusion
    vec3 q = n*n;
    vec3 ambient = q.x*sides[n.x > 0.0 ? 0 : 1] + q.y*sides[n.y > 0.0 ? 2 : 3] + q.z*sides[n.z > 0.0 ? 4 : 5];
    float sun = max(dot(n, -sunDir.xyz)*0.9 + 0.1, 0.0)*sunShare;
#ifdef SHADOW
    if (sun > 0.0)
        sun *= shade(stillMap, (stillShadow*vec4(at, 1)).xyz, 0.0012)
             * shadeSoft(movingMap, (movingShadow*vec4(at, 1)).xyz, texels.x, 0.0016);
#endif
    sun *= 0.45 + 0.55*open;

#ifdef POLISH
    float metal = painted*skin.w*skin.y*clamp(0.5 + shine, 0.0, 1.0);
#else
    const float metal = 0.0;
#endif
    vec3 c = albedo*(1.0 - 0.6*metal)*(ambient*open + sunColor.rgb*sun + lamps(n, at, 0.3));

    vec3 v = normalize(eye.xyz - at);
    float edge = 1.0 - max(dot(n, v), 0.0);
#ifdef GLEAM
    c += (0.13 + albedo*1.3 + gleam.rgb*0.75)*smoothstep(0.32, 0.78, edge)*gleam.w*(0.35 + 0.65*open);
#endif
    edge *= edge*edge;
    c += rim.rgb*edge*open*(0.4 + 0.6*max(n.y, 0.0))*(0.25 + albedo);
#ifdef POLISH
    vec3 r = reflect(-v, n);
    float gloss = mix(paint.w, clamp(skin.x*(0.55 + max(shine, 0.0)*0.9), 0.0, 1.0), painted*skin.w);
    vec3 around = mix(sides[3], sides[0]*0.5 + sides[1]*0.5, clamp(r.y*3.0 + 1.0, 0.0, 1.0));
    around = mix(around, sides[2]*1.15, smoothstep(-0.05, 0.45, r.y));
    c += gloss*open*around*(0.04 + 0.5*edge + 0.14*gloss) + albedo*around*metal*open*1.8;
    c += gloss*sunColor.rgb*sun*pow(max(dot(r, -sunDir.xyz), 0.0), 6.0 + 60.0*gloss)*(0.45 + gloss);
#endif
    c += albedo*painted*max(-shine, 0.0)*1.2;
    c += paint.rgb*marks.z*6.0;         // things that glow
    color = vec4(tone(haze(c, at)), tinge.a);
}
#endif
