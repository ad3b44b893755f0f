// What every shader knows. VERTEX or FRAGMENT is defined, and what the variant can do.
layout(std140) uniform Frame {
    mat4 viewProjection;
    mat4 movingShadow, stillShadow;     // into the shadow maps: 0..1
    vec4 eye;                           // w: seconds
    vec4 sunDir, sunColor, fogColor;
    vec4 fog;                           // density, height, glow towards the sun, exposure
    vec4 rim;
    vec4 grade;                         // bloom, vignette, saturation, contrast
    vec4 screen;                        // size of a pixel
    vec4 texels;                        // of the shadow maps: moving things, level; z: width of the finest details at a distance of 1 m
};

#ifdef FRAGMENT
// Saturation, contrast, cool shadows and warm lights, darker corners.
vec3 graded(vec3 c, vec2 at) {
    float l = dot(c, vec3(0.30, 0.59, 0.11));
    c = mix(vec3(l), c, grade.z);
    c = mix(c, c*c*(3.0 - 2.0*c), grade.w);
    c += mix(vec3(0.010, 0.012, 0.035), vec3(0.020, 0.008, -0.020), smoothstep(0.1, 0.8, l));
    vec2 q = at - 0.5;
    return c*(1.0 - grade.y*smoothstep(0.18, 0.62, dot(q, q)*1.3));
}

// From light to the colours of a screen.
vec3 tone(vec3 c) {
    c *= fog.w;
    c = c*(2.51*c + 0.03)/(c*(2.43*c + 0.59) + 0.14);
    c = clamp(c, 0.0, 1.0);
#ifdef QUICK
    vec3 root = sqrt(c);                // near enough to the power, and much cheaper without a graphics card
    c = mix(root, sqrt(root), 0.16);
#else
    c = pow(c, vec3(1.0/2.2));
#endif
#ifdef GRADED
    c = graded(c, gl_FragCoord.xy*screen.xy);
#endif
    return c;
}

vec3 haze(vec3 c, vec3 p) {
    vec3 d = p - eye.xyz;
    float l = length(d);
    d /= l;
    float f = 1.0 - exp(-l*fog.x*clamp(1.0 - (p.y - 4.0)/(fog.y*2.0), 0.35, 1.0));
    float s = max(dot(d, -sunDir.xyz), 0.0);
    s *= s;
    return mix(c, fogColor.rgb + sunColor.rgb*(fog.z*s*s*s), f);
}

// Share of the light that gets there; the card compares four neighbours and blends them.
float shade(sampler2DShadow map, vec3 q, float bias) { return texture(map, vec3(q.xy, q.z - bias)); }

float shadeSoft(sampler2DShadow map, vec3 q, float texel, float bias) {
    q.z -= bias;
    return (texture(map, q + vec3(-texel, -texel, 0)) + texture(map, q + vec3(texel, -texel, 0))
          + texture(map, q + vec3(-texel, texel, 0)) + texture(map, q + vec3(texel, texel, 0)))*0.25;
}

#ifdef LAMPS
uniform int lampCount;
uniform vec4 lampAt[4], lampColor[4];   // w: reach
#endif

// Muzzle flashes and explosions near this surface; wrap lets light reach round the edge.
vec3 lamps(vec3 n, vec3 p, float wrap) {
    vec3 sum = vec3(0);
#ifdef LAMPS
    for (int i = 0; i < lampCount; i++) {
        vec3 d = lampAt[i].xyz - p;
        float r = length(d), near = max(1.0 - r/lampAt[i].w, 0.0);
        sum += lampColor[i].rgb*max(dot(n, d/r)*(1.0 - wrap) + wrap, 0.0)*near*near;
    }
#endif
    return sum;
}
#endif
