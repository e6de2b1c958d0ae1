// The terrain of the global map. It draws its own water: what lies below _WaterLevel is raised to that level and
// coloured by its depth, which saves a second layer of fragments.
@default _WaterLevel 0

@vertex
@include LightVertex
uniform mat4 _GlobalMapFogMatrix;
uniform float _WaterLevel;
out vec3 world;
out vec4 tint;  // a: water depth
out vec4 maskCoord;

void main() {
    world = ToWorld(position);
    tint = vec4(color.rgb, _WaterLevel - world.y);
    world.y = max(world.y, _WaterLevel);
    maskCoord = _GlobalMapFogMatrix * vec4(world, 1.0);
    LightVertex(world);
    gl_Position = ToClip(world);
}

@fragment
@include Light
@include MapFog
uniform vec4 _ShallowColor;
uniform vec4 _DeepColor;
uniform vec4 _TimeFrequency;  // y: seconds
in vec3 world;
in vec4 tint;
in vec4 maskCoord;

void main() {
    float depth = tint.a;
    float wet = clamp(depth * 40.0, 0.0, 1.0);
    float wave = abs(fract(depth * 3.0 + _TimeFrequency.y * 0.15) - 0.5);  // runs towards the shore
    float foam = clamp(wave * 8.0 - 3.0, 0.0, 1.0) * clamp(0.12 - depth * 0.2, 0.0, 1.0);
    vec3 water = mix(_ShallowColor.rgb, _DeepColor.rgb, clamp(depth * 1.5, 0.0, 1.0)) + foam;
    vec3 light = Lighting(mix(FlatNormal(world), vec3(0.0, 1.0, 0.0), wet));
    fragColor = vec4(ApplyMapFog(mix(tint.rgb, water, wet) * light, maskCoord, world.y), 1.0);
}
