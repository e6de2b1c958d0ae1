// Alpha-tested grass billboards, lit like the ground. Vertex colours: r = tip, a = beyond the playable area.
//   _AlphaR   the atlas of tufts: red is coverage, green the shade of a blade
//   _MainTex  the location's palette, sampled per vertex: root to tip upwards, the variety of tufts sideways
@keywords BAKED
@cull none
@include Border

@vertex
@include LightVertex
@include Wind
uniform sampler2D _MainTex;
out vec2 atlasUv;
out vec4 tint;  // a = fade

void main() {
    vec3 world = ToWorld(position);
    float variety = 0.5 + 0.24 * (sin(world.x * 0.83 + world.z * 0.31) + sin(world.z * 1.13 - world.x * 0.47));
    vec3 albedo = textureLod(_MainTex, vec2(variety, 0.1 + 0.8 * color.r), 0.0).rgb;
    world += GrassSway(world) * (color.r * clamp(world.y, 0.0, 1.0) * 0.25);
    atlasUv = uv;
    LightVertex(world);
    tint = vec4(Saturate(TintBorder(albedo, color.a), Saturation()), BorderFade(BorderDistance(world)));
    gl_Position = ToClip(world);
}

@fragment
@include Light
uniform sampler2D _AlphaR;
in vec2 atlasUv;
in vec4 tint;

void main() {
    vec2 tuft = textureLod(_AlphaR, atlasUv, 0.0).rg;
    if (tuft.r < 0.5) discard;
    vec3 lit = tint.rgb * (0.7 + 0.35 * tuft.g / tuft.r) * Lighting(vec3(0.0, 1.0, 0.0));
    fragColor = vec4(mix(ApplyFog(lit), Background, tint.a), 1.0);
}
