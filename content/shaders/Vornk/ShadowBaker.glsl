// Draws what casts shadows, as the sun sees it: covered, and how far away.
@pass
@tag CustomShadow Opaque
@vertex
out float depth;

void main() {
    gl_Position = ToScreen(ToWorld(position));
    depth = gl_Position.z * 0.5 + 0.5;
}

@fragment
in float depth;

void main() {
    pixel = vec4(1.0, depth, 0.0, 1.0);
}
