// Fragment stage of a lit shader: sun, ambient light, shadow and fog. The vertex stage needs LightVertex.glsl.
@include FlatNormal
@include Fog
@include Saturate
uniform vec3 _ToSun;
in vec3 shadowCoord;
flat in vec3 ambientLight;
flat in vec4 sunLight;
#if defined(POINT_LIGHTS) || defined(BAKED)
in vec3 vertexLight;
#endif

// The shadow map holds coverage (r) and coverage times the caster's world height / 8 (g). Along a sun
// ray, higher means nearer to the sun, so height replaces depth and fits 8 bits. Blurring both channels keeps their ratio.
uniform sampler2D _LightMapDynamic;

// 0 in the sun, 1 in full shadow. `coord`: the position on the map, and the height on the scale of g.
float Shadow(vec3 coord) {
    vec2 cover = texture(_LightMapDynamic, coord.xy).rg;
    return clamp((cover.g - cover.r * coord.z) * 40.0, 0.0, cover.r);
}

// `lambert`: the cosine of the angle to the sun; `up`: the y of the normal.
vec3 Lighting(float lambert, float up) {
    float sun = lambert * (1.0 - Shadow(shadowCoord) * sunLight.a);
    // Hemispheric ambient keeps the facets of shaded sides apart.
    vec3 light = ambientLight * (0.8 + 0.2 * up) + sunLight.rgb * sun;
#if defined(POINT_LIGHTS) || defined(BAKED)
    light += vertexLight;
#endif
    return light;
}

vec3 Lighting(vec3 normal) { return Lighting(max(dot(normal, _ToSun), 0.0), normal.y); }
