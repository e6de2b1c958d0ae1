// Vertex stage of full-screen passes.
@depth none
@cull none

@vertex
out vec2 texCoord;

void main() {
    texCoord = uv;
    gl_Position = vec4(position, 1.0);
}
