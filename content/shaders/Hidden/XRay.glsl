// Replacement shader of XRayReplacement: additive rim light, seen through everything.
@pass
@tag XRay Opaque
@blend add
@depth none

@vertex
out vec3 world;

void main() {
    world = ToWorld(position);
    gl_Position = ToClip(world);
}

@fragment
uniform vec3 _CameraPosition;
in vec3 world;

void main() {
    float facing = abs(dot(normalize(cross(dFdy(world), dFdx(world))), normalize(_CameraPosition - world)));
    fragColor = vec4(vec3(0.37, 0.66, 0.72) * (0.7 - 0.55 * facing), 0.0);
}
