// Props and landmarks of the global map: flat shading with vertex colours, under the map's fog. A vertex alpha of 0 glows.
@tag CustomShadow Opaque

@vertex
@include LightVertex
uniform mat4 _GlobalMapFogMatrix;
out vec3 world;
out vec4 tint;
out vec4 maskCoord;

void main() {
    world = ToWorld(position);
    tint = color;
    maskCoord = _GlobalMapFogMatrix * vec4(world, 1.0);
    LightVertex(world);
    gl_Position = ToClip(world);
}

@fragment
@include Light
@include MapFog
in vec3 world;
in vec4 tint;
in vec4 maskCoord;

void main() {
    vec3 light = mix(vec3(1.2), Lighting(FlatNormal(world)), tint.a);
    fragColor = vec4(ApplyMapFog(tint.rgb * light, maskCoord, world.y), 1.0);
}
