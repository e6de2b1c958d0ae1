// Double-sided blades and leaves, lit like the ground below them and bent by the wind.
@cull none
@default _Color 1 1 1 1

@vertex
@include LightVertex
@include Wind
out vec3 world;
out vec3 tint;

void main() {
    world = ToWorld(position);
    float height = clamp(world.y, 0.0, 0.7);
    world += GrassSway(world) * (height * height * 0.5);
    tint = color.rgb;
    LightVertex(world);
    gl_Position = ToClip(world);
}

@fragment
@include Light
uniform vec4 _Color;
in vec3 world;
in vec3 tint;

void main() { fragColor = vec4(ApplyFog(tint * _Color.rgb * Lighting(world, vec3(0.0, 1.0, 0.0))), 1.0); }
