// Grass and leaves: lit like the ground that they stand on, and moved by the wind the more the higher they are.
@keywords FOG
@cull none
@default _Color 1 1 1 1

@vertex
uniform vec4 _Wind;           // direction, strength
uniform vec4 _TimeFrequency;  // phases of the slow and of the quick movement
uniform float _WaveSize;
out vec3 world;
out vec3 tint;

void main() {
    world = ToWorld(position);
    float phase = _TimeFrequency.x + (world.x + world.z) * _WaveSize * 6.0;
    float sway = sin(phase) * 0.6 + sin(phase * 2.7 + world.x) * 0.25 + 0.3;
    world.xz += _Wind.xz * (_Wind.w * sway * position.y * position.y * 0.6);
    tint = color.rgb;
    gl_Position = ToClip(world);
}

@fragment
@include Light
uniform vec4 _Color;
in vec3 world;
in vec3 tint;

void main() { fragColor = vec4(ApplyFog(tint * _Color.rgb * Lighting(world, vec3(0.0, 1.0, 0.0))), 1.0); }
