// What MapFogOfWar draws on the layer "FogOfWar", on quads that lie on the map: a round area free of fog into red, or
// with MIST drifting wisps into green.
@keywords MIST
@queue transparent
@blend add
@cull none
@depth none

@vertex
out vec2 point;

void main() {
    vec3 world = ToWorld(position);
#ifdef MIST
    point = world.xz;
#else
    point = position.xz;
#endif
    gl_Position = ToClip(world);
}

@fragment
uniform sampler2D _CloudShadowTex;
uniform vec4 _TimeFrequency;  // y: seconds
in vec2 point;

void main() {
#ifdef MIST
    vec2 drift = vec2(-0.006, 0.0015) * _TimeFrequency.y;
    float bank = texture(_CloudShadowTex, point * vec2(0.014, 0.03) + drift).r;
    float wisp = texture(_CloudShadowTex, point * vec2(0.035, 0.08) + drift * 4.0).r;
    fragColor = vec4(0.0, bank * (0.25 + wisp), 0.0, 0.0);
#else
    fragColor = vec4(1.0 - smoothstep(0.6, 1.0, length(point)), 0.0, 0.0, 0.0);
#endif
}
