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
    // Pulled along the view ray, so that grass does not count as cover. The stencil excludes the character itself.
    gl_Position = ToClip(world + normalize(_CameraPosition - world) * 0.9);
}

@fragment
@include FlatNormal
in vec3 world;

void main() {
    float facing = dot(FlatNormal(world), normalize(_CameraPosition - world));
    fragColor = vec4(mix(vec3(0.7, 0.57, 0.34), vec3(1.0, 0.94, 0.72), facing * facing), 1.0) * 0.85;
}
