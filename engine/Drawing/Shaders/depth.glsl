// Into a shadow map.
#ifdef VERTEX
layout(location = 0) in vec3 position;
#ifdef SKINNED
layout(location = 6) in vec4 bones;
uniform vec4 skeleton[72];
#else
uniform vec4 place[3];
#endif

void main() {
    vec4 p = vec4(position, 1);
#ifdef SKINNED
    int b = int(bones.z < 128.0 ? bones.x : bones.y)*3;
    p = vec4(dot(skeleton[b], p), dot(skeleton[b + 1], p), dot(skeleton[b + 2], p), 1);
#else
    p = vec4(dot(place[0], p), dot(place[1], p), dot(place[2], p), 1);
#endif
    gl_Position = viewProjection*p;
}
#else
void main() { }
#endif
