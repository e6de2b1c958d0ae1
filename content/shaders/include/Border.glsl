// The land beyond the playable area: tinted by _BorderColor, then faded out before the ground mesh ends.
uniform vec4 _PlayableExtent;  // half its size along x and z
uniform vec4 _BorderColor;

// How far a point lies outside the playable area along x and z; negative inside.
vec2 BorderDistance(vec3 world) { return abs(world.xz) - _PlayableExtent.xy; }

vec3 TintBorder(vec3 albedo, float border) { return mix(albedo, _BorderColor.rgb + albedo * 0.25, border * 0.5); }

const vec3 Background = vec3(0.106, 0.129, 0.149);  // the clear colour of the location's camera

float BorderFade(vec2 outside) { return smoothstep(3.0, 15.5, max(outside.x, outside.y)); }
