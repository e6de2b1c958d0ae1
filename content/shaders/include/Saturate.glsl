// Either stage.
vec3 Saturate(vec3 color, float saturation) { return mix(vec3(dot(color, vec3(0.3, 0.6, 0.1))), color, saturation); }
