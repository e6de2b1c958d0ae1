// Fragment stage of a lit shader: sun, ambient light, shadow and fog. The vertex stage needs LightVertex.glsl.
@keywords FOG
uniform vec3 _ToSun;
uniform vec3 _SunColor;
uniform vec3 _AmbientColor;
uniform float _DirectLightIntensity;  // overhead fill light underground, where the sun is off
uniform vec3 _CameraPosition;
uniform float _SceneEffects;  // 0 for a camera with a light override: no shadow, fog or fill light
#if defined(POINT_LIGHTS) || defined(BAKED)
in vec3 vertexLight;
#endif

// The shadow map holds coverage (r) and coverage times the caster's world height / 8 (g). Along a sun ray, higher
// means nearer to the sun, so height replaces depth and fits 8 bits. Blurring both channels keeps their ratio.
uniform sampler2D _LightMapDynamic;
uniform mat4 _shadowMatrix;
uniform float _ShadowOpacity;

uniform vec3 _FogColor;
uniform float _FogParamZ;
uniform float _FogParamW;

// Face normal, towards the camera. Vertices are shared, so it comes from screen-space derivatives.
vec3 FlatNormal(vec3 world) {
    vec3 normal = normalize(cross(dFdy(world), dFdx(world)));
    return dot(normal, _CameraPosition - world) < 0.0 ? -normal : normal;
}

float SunVisibility(vec3 world) {
    vec2 cover = texture(_LightMapDynamic, (_shadowMatrix * vec4(world, 1.0)).xy).rg;
    float below = cover.g - cover.r * (world.y * 0.125 + 0.012);  // with a bias against shadow acne
    return 1.0 - clamp(below * 40.0, 0.0, cover.r) * _ShadowOpacity * _SceneEffects;
}

// `lambert`: the cosine of the angle to the sun; `up`: the y of the normal.
vec3 Lighting(vec3 world, float lambert, float up) {
    float sun = lambert * SunVisibility(world);
    // Hemispheric ambient keeps the facets of shaded sides apart.
    vec3 light = _AmbientColor * (0.8 + 0.2 * up) + (_SunColor + _DirectLightIntensity * _SceneEffects) * sun;
#if defined(POINT_LIGHTS) || defined(BAKED)
    light += vertexLight;
#endif
    return light;
}

vec3 Lighting(vec3 world, vec3 normal) { return Lighting(world, max(dot(normal, _ToSun), 0.0), normal.y); }

// Linear fog over view depth.
vec3 ApplyFog(vec3 color) {
#ifdef FOG
    float visibility = clamp(_FogParamZ / gl_FragCoord.w + _FogParamW, 0.0, 1.0);
    return mix(color, _FogColor, (1.0 - visibility) * _SceneEffects);
#else
    return color;
#endif
}
