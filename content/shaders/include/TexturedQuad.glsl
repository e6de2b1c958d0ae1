// Vertex stage of a textured quad that is drawn in pixel space, over whatever is there.
@depth none
@cull none

@vertex
out vec2 texCoord;

void main() {
    texCoord = uv;
    gl_Position = ToClip(position);
}
