// Passes over whole pictures.
#ifdef VERTEX
out vec2 uv;

void main() {
    vec2 p = vec2(gl_VertexID >> 1, gl_VertexID & 1)*2.0;                // one large triangle
    uv = p;
    gl_Position = vec4(p*2.0 - 1.0, 0, 1);
}
#else
in vec2 uv;
out vec4 color;
uniform sampler2D surface, bloom;
uniform vec4 amount;                    // the size of a step, or what the pass needs

void main() {
#if defined(BRIGHT)                     // keeps what is bright
    vec2 t = amount.xy;
    vec3 c = (texture(surface, uv - t).rgb + texture(surface, uv + vec2(t.x, -t.y)).rgb
            + texture(surface, uv + vec2(-t.x, t.y)).rgb + texture(surface, uv + t).rgb)*0.25;
    color = vec4(c*smoothstep(amount.z, 1.0, max(c.r, max(c.g, c.b))), 1);
#elif defined(BLUR)                     // one direction, nine points with five looks
    vec2 t = amount.xy;
    color = texture(surface, uv)*0.2270
          + (texture(surface, uv + t*1.3846) + texture(surface, uv - t*1.3846))*0.3162
          + (texture(surface, uv + t*3.2308) + texture(surface, uv - t*3.2308))*0.0703;
#elif defined(WINDOW)                   // as bright as the player wants it
    color = vec4(pow(texture(surface, uv).rgb, vec3(amount.x)), 1);
#elif defined(GRADE)
    vec3 c = texture(surface, uv).rgb;
#ifdef BLOOM
    c = 1.0 - (1.0 - c)*(1.0 - texture(bloom, uv).rgb*grade.x);
#endif
    color = vec4(graded(c, uv), 1);
#elif defined(RIM)                      // the edge of a mask, outside of it
    vec2 t = amount.xy;
    vec4 here = texture(surface, uv), most = vec4(0);
    for (int i = 0; i < 8; i++) {
        float a = float(i)*0.7853982;
        vec4 c = texture(surface, uv + vec2(cos(a), sin(a))*t);
        if (c.a > most.a) most = c;
    }
    color = most.a > 0.01 ? vec4(most.rgb/most.a, 1)*most.a*(1.0 - here.a) : vec4(0);
#else
    color = texture(surface, uv);
#endif
}
#endif
