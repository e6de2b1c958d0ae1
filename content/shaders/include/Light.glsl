// The light of the world, its shadows and its fog, for the fragment half.
uniform vec3 _ToSun;
uniform vec3 _SunColor;
uniform vec3 _AmbientColor;
uniform vec3 _CameraPosition;
uniform mat4 _PointLights[4];  // of each: texCoord and 1 / range, then colour
uniform int _PointLightCount;

// Shadows lie in a texture as the sun sees it: how much of the fragColor is covered, and that times how high the cover is,
// in eighths of the highest tree. Height is enough, since what is higher along a ray of the sun is nearer to it, and unlike a depth
// it fits into 8 bits. Blurring both numbers keeps their relation, so soft edges need nothing else.
uniform sampler2D _LightMapDynamic;
uniform mat4 _shadowMatrix;
uniform float _ShadowOpacity;
uniform float _SunShadows;  // 0 where a camera has a light of its own

uniform vec3 _FogColor;
uniform float _FogParamZ;
uniform float _FogParamW;

// The side of the triangle that the camera sees. Vertices are shared, so only the triangle itself knows.
vec3 FlatNormal(vec3 world) {
    vec3 normal = normalize(cross(dFdy(world), dFdx(world)));
    return dot(normal, _CameraPosition - world) < 0.0 ? -normal : normal;
}

float SunVisibility(vec3 world) {
    vec2 texCoord = (_shadowMatrix * vec4(world, 1.0)).xy;
    vec2 cover = texture(_LightMapDynamic, texCoord).rg;
    // What is lit itself lies as high as its cover; the tolerance is what a fragColor of the texture may differ.
    float below = cover.g - cover.r * (world.y * 0.125 + 0.009);
    return 1.0 - min(cover.r, below * 50.0 > 0.0 ? below * 50.0 : 0.0) * _ShadowOpacity * _SunShadows;
}

vec3 Lighting(vec3 world, vec3 normal) {
    float sun = max(dot(normal, _ToSun), 0.0);
    // Less light comes from below than from the sky; without that, shaded sides would look cut out of paper.
    vec3 light = _AmbientColor * (0.8 + 0.2 * normal.y) + _SunColor * (sun * SunVisibility(world));
    for (int i = 0; i < _PointLightCount; ++i) {
        vec3 toLight = _PointLights[i][0].xyz - world;
        float square = dot(toLight, toLight);
        float inverse = inversesqrt(square);
        float near = max(1.0 - square * inverse * _PointLights[i][0].w, 0.0);
        light += _PointLights[i][1].rgb * (near * near * (0.4 + 0.6 * max(dot(normal, toLight) * inverse, 0.0)));
    }
    return light;
}

vec3 ApplyFog(vec3 color) {
#ifdef FOG
    float distance = 1.0 / gl_FragCoord.w;
    return mix(_FogColor, color, clamp(distance * _FogParamZ + _FogParamW, 0.0, 1.0));
#else
    return color;
#endif
}
