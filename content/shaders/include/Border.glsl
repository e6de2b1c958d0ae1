// The land beyond the playable area: tinted by _BorderColor, then lost in mist before the ground mesh ends.
uniform vec4 _PlayableExtent;  // half its size along x and z
uniform vec4 _BorderColor;

// How far a point lies outside the playable area along x and z; negative inside.
vec2 BorderDistance(vec3 world) { return abs(world.xz) - _PlayableExtent.xy; }

vec3 TintBorder(vec3 albedo, float border) { return mix(albedo, _BorderColor.rgb + albedo * 0.25, border * 0.5); }

float BorderMist(vec2 outside) { return smoothstep(3.0, 15.0, max(outside.x, outside.y)); }
