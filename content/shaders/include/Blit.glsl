// The vertex half of everything that copies one texture into another.
@depth none
@cull none

@vertex
out vec2 texCoord;

void main() {
    texCoord = uv;
    gl_Position = vec4(position, 1.0);
}
