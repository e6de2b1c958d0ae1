// Recolours a structure by its brightness: drafts, and structures that cannot be selected. _Strength is the share of
// the tint; at _Glow 1 it ignores the scene's light, so that a draft reads at night.
@tag CustomShadow Opaque
@default _Tint 1 1 1 1
@default _Strength 1
@default _Glow 0

@include AlbedoVertex

@fragment
@include Light
uniform vec4 _Tint;
uniform float _Strength;
uniform float _Glow;
in vec3 world;
in vec3 albedo;

void main() {
    vec3 normal = FlatNormal(world);
    vec3 tinted = mix(albedo, _Tint.rgb * (0.45 + dot(albedo, vec3(0.4, 0.5, 0.2))), _Strength);
    vec3 light = mix(Lighting(normal), vec3(0.82 + 0.2 * normal.y + 0.1 * normal.x), _Glow);
    fragColor = vec4(ApplyFog(tinted * light), 1.0);
}
