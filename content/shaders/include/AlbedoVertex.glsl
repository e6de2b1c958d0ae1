// Vertex stage of a lit shader that needs only the world position and the vertex colour.
@vertex
@include LightVertex
out vec3 world;
out vec3 albedo;

void main() {
    world = ToWorld(position);
    albedo = color.rgb;
    LightVertex(world);
    gl_Position = ToClip(world);
}
