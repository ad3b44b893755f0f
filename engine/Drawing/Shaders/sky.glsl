// DOME computes the sky once, unrolled; without it, it only is looked up.
#ifdef VERTEX
uniform vec3 skyRight, skyUp, skyAhead;
out vec3 dir;
out vec2 unrolled;

void main() {
    vec2 p = vec2(gl_VertexID >> 1, gl_VertexID & 1)*4.0 - 1.0;          // one large triangle
    dir = skyAhead + skyRight*p.x + skyUp*p.y;
    unrolled = p*0.5 + 0.5;
    gl_Position = vec4(p, 0.99999, 1);
}
#else
in vec3 dir;
in vec2 unrolled;
out vec4 color;
uniform sampler2D surface;              // tiling noise, or the sky
uniform vec3 zenith, horizon, clouds;
uniform float curve;

const float PI = 3.14159265;

#ifdef DOME
float noise(vec2 p) { return texture(surface, p).r*0.60 + texture(surface, p*3.0 + 0.3).r*0.27; }

// A far coast around the town: three ranges, each nearer, lower and darker. In the north (round 0.5) lies the open sea.
vec3 coast(vec3 c, float up, float round) {
    float land = smoothstep(0.11, 0.30, abs(round - 0.5)), turn = round*6.2831853;
    for (int i = 0; i < 3; i++) {
        float k = float(i), rough = texture(surface, vec2(round*(5.0 + 4.0*k), 0.11 + 0.31*k)).r;
        float high = i == 0 ? 0.110 + 0.060*sin(turn*2.0 + 0.6) + 0.030*sin(turn*5.0 + 1.0)
                   : i == 1 ? 0.070 + 0.022*sin(turn*3.0 + 2.2) + 0.016*sin(turn*7.0)
                            : 0.034 + 0.010*sin(turn*4.0 + 4.0) + 0.008*sin(turn*11.0 + 1.7);
        high = high*land + (rough - 0.22)*(0.060 - 0.016*k)*(0.25 + 0.75*land) - 0.012*(1.0 - land);
        float slope = texture(surface, vec2(round*(16.0 + 7.0*k), up*(5.0 + 3.0*k))).r;
        vec3 hill = mix(zenith*1.3, horizon, 0.42)*(0.62 + 0.42*slope);
        hill = mix(hill, hill*vec3(0.92, 0.86, 0.52), k*0.36);
        c = mix(c, hill, smoothstep(-0.0016, 0.0016, high - up)*(0.66 + 0.12*k));
    }
    return c;
}

void main() {
    // rows are denser at the horizon, where there is more to see
    float up = (unrolled.y*2.0 - 1.0), turn = (unrolled.x*2.0 - 1.0)*PI;
    up = sign(up)*up*up;
    vec3 d = vec3(sin(turn)*sqrt(1.0 - up*up), up, cos(turn)*sqrt(1.0 - up*up));
    float h = max(d.y, 0.0), s = max(dot(d, -sunDir.xyz), 0.0);
    vec3 c = mix(horizon*1.15, zenith*1.45, pow(smoothstep(-0.06, curve, d.y), 0.62));

    // tall clouds standing on the horizon, lit from the sun's side
    vec2 p = vec2(atan(d.x, d.z)*0.4774648, d.y*1.15), towardsSun = vec2(-0.012*sign(sunDir.x), 0.016);
    float here = noise(p) + texture(surface, p*7.0).r*0.13, there = noise(p + towardsSun) + 0.065;
    float band = smoothstep(0.06, 0.14, h)*(1.0 - smoothstep(0.20, 0.46, h));
    float cover = smoothstep(0.60 - 0.22*band, 0.70 - 0.16*band, here)*band;
    vec3 dark = vec3(0.70, 0.76, 0.90)*mix(vec3(1), clouds, 0.5), bright = vec3(1.75, 1.62, 1.45)*clouds;
    c = mix(c, mix(dark, bright, clamp(0.42 + (here - there)*4.2, 0.0, 1.0)), cover*0.92);

    // thin ones overhead
    vec2 w = d.xz/(h + 0.18)*0.22;
    float veil = texture(surface, w*vec2(1.0, 2.6)).r*0.7 + texture(surface, w*vec2(3.1, 6.3)).r*0.3;
    c = mix(c, vec3(1.5, 1.45, 1.4)*clouds, smoothstep(0.50, 0.85, veil)*smoothstep(0.22, 0.5, h)*0.45);

    c += sunColor.rgb*(0.08*pow(s, 6.0) + 0.25*pow(s, 90.0));
    c = coast(c, d.y, unrolled.x);
    c = mix(c, fogColor.rgb*1.1 + sunColor.rgb*fog.z*pow(s, 6.0), exp(-h*(6.0/curve))*0.80);
    color = vec4(tone(c), 1);
}
#else
void main() {
    vec3 d = normalize(dir);
    float up = sign(d.y)*sqrt(abs(d.y));
    vec3 c = texture(surface, vec2(atan(d.x, d.z)/PI, up)*0.5 + 0.5).rgb;
#ifdef GRADED
    c = graded(c, gl_FragCoord.xy*screen.xy);
#endif
    color = vec4(c, 1);
}
#endif
#endif
