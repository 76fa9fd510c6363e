// The points of meshes and where they stand. Included behind "#vertex"; see MeshLayout and
// DrawNumbers.
#keywords SKINNED
uniform int row;
layout(location = 0) in vec3 pointIn;
layout(location = 1) in vec4 normalIn;
layout(location = 2) in vec2 uvIn;
layout(location = 3) in vec4 colourIn;
layout(location = 4) in vec2 lightUvIn;
#ifdef SKINNED
layout(location = 5) in vec4 bonesIn;
layout(location = 6) in vec4 weightsIn;
#endif

int OwnRow() { return row + gl_InstanceID * 4; }
vec2 LightUv() {
    vec4 part = NumberAt(OwnRow() + 3);
    return lightUvIn * part.xy + part.zw;
}

mat3 axes; // of the thing in the world, or of its bones here; known once it is placed

// Into the world. Three rows hold the axes and, in their last numbers, the position.
void PlaceMesh(out vec3 place, out vec3 normal) {
    int at = OwnRow();
    vec4 x = NumberAt(at), y = NumberAt(at + 1), z = NumberAt(at + 2);
#ifdef SKINNED
    int bones = int(x.x);
    x = y = z = vec4(0);
    for (int i = 0; i < 4; ++i) {
        int bone = bones + int(bonesIn[i]) * 3;
        x += NumberAt(bone) * weightsIn[i];
        y += NumberAt(bone + 1) * weightsIn[i];
        z += NumberAt(bone + 2) * weightsIn[i];
    }
#endif
    place = x.xyz * pointIn.x + y.xyz * pointIn.y + z.xyz * pointIn.z + vec3(x.w, y.w, z.w);
    // Stretched things keep their normals upright on their surface.
    vec3 nx = cross(y.xyz, z.xyz);
    normal = nx * normalIn.x + cross(z.xyz, x.xyz) * normalIn.y + cross(x.xyz, y.xyz) * normalIn.z;
    normal = Unit(normal) * sign(dot(nx, x.xyz));
    axes = mat3(x.xyz, y.xyz, z.xyz);
}
