// Replacement shader of XRayReplacement: a pale silhouette of the player's character where the scene hides it.
@pass
@tag XRay Player
@blend alpha
@depth occluded

@vertex
uniform vec3 _CameraPosition;
out vec3 world;

void main() {
    world = ToWorld(position);
    // Pulled along the view ray, so that the character's own limbs, its tool and the grass do not count as cover.
    gl_Position = ToClip(world + normalize(_CameraPosition - world) * 0.9);
}

@fragment
@include FlatNormal
in vec3 world;

void main() {
    float facing = dot(FlatNormal(world), normalize(_CameraPosition - world));
    fragColor = vec4(mix(vec3(0.22, 0.58, 0.68), vec3(0.75, 0.97, 1.0), facing * facing), 1.0) * 0.85;
}
