// Replacement shader of the shadow camera: writes coverage and world height. See include/Light.glsl.
@pass
@tag CustomShadow Opaque
@vertex
out float height;

void main() {
    vec3 world = ToWorld(position);
    gl_Position = ToClip(world);
    height = min(world.y * 0.125, 1.0);
}

@fragment
in float height;

void main() { fragColor = vec4(1.0, height, 0.0, 1.0); }
