// Colours as they are, not lit: signs that shine, particles, lines, what shows through walls.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 2) in vec2 uv;
layout(location = 4) in vec4 tint;
uniform vec4 place[3];

#ifdef SKINNED
layout(location = 6) in vec4 bones;
uniform vec4 skeleton[72];
#endif
layout(location = 1) in vec4 normal;

out vec3 at, facing;
out vec2 pictureUv;
out vec4 paint;

void main() {
    vec4 p = vec4(position, 1);
#ifdef SKINNED
    int b = int(bones.z < 128.0 ? bones.x : bones.y)*3;
    vec4 x = skeleton[b], y = skeleton[b + 1], z = skeleton[b + 2];
#else
    vec4 x = place[0], y = place[1], z = place[2];
#endif
    at = vec3(dot(x, p), dot(y, p), dot(z, p));
    facing = vec3(dot(x.xyz, normal.xyz), dot(y.xyz, normal.xyz), dot(z.xyz, normal.xyz));
    pictureUv = uv;
    paint = tint;
    gl_Position = viewProjection*vec4(at, 1);
}
#else
in vec3 at, facing;
in vec2 pictureUv;
in vec4 paint;
out vec4 color;
uniform sampler2D surface;
uniform vec4 tinge;
uniform float glow;                     // 1 adds to what is behind, 0 covers it

void main() {
    vec4 c = texture(surface, pictureUv)*paint*tinge;
#ifdef RIM
    // The surface's own colours would darken the outline, and the far side of the body would fill it.
    float edge = 1.0 - max(dot(normalize(facing), normalize(eye.xyz - at)), 0.0);
    c = vec4(tinge.rgb, gl_FrontFacing ? tinge.a*(0.25 + 0.75*edge*edge) : 0.0);
#endif
#ifdef MASK
    c = tinge;
#endif
#ifdef GRADED
    c.rgb = graded(c.rgb, gl_FragCoord.xy*screen.xy);
#endif
    color = vec4(c.rgb*c.a, c.a*(1.0 - glow));
}
#endif
