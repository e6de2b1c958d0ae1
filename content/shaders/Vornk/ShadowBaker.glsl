// Draws what casts shadows, as the sun sees it: covered, and how high. See include/Light.glsl.
@pass
@tag CustomShadow Opaque
@vertex
out float height;

void main() {
    vec3 world = ToWorld(position);
    gl_Position = ToClip(world);
    height = world.y * 0.125;
}

@fragment
in float height;

void main() { fragColor = vec4(1.0, height, 0.0, 1.0); }
