// Vertex stage of a lit shader that needs only the world position and the vertex colour.
@vertex
@include LightVertex
out vec3 world;
out vec3 albedo;

void main() {
    world = ToWorld(position);
    LightVertex(world);
    albedo = Saturate(color.rgb, Saturation());
    gl_Position = ToClip(world);
}
