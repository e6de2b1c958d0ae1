// The light of the world, its shadows and its fog, for the fragment half.
uniform vec3 _ToSun;
uniform vec3 _SunColor;
uniform vec3 _AmbientColor;
uniform vec3 _CameraPosition;
uniform mat4 _Lamps[4];  // of each: place and 1 / range, then colour
uniform int _LampCount;

// Shadows lie in a texture as the sun sees it: how much of the pixel is covered, and that times how far away the cover
// is. Blurring both keeps their relation, so soft edges need nothing else.
uniform sampler2D _LightMapDynamic;
uniform mat4 _shadowMatrix;
uniform float _ShadowOpacity;

uniform vec3 _FogColor;
uniform float _FogParamZ;
uniform float _FogParamW;

// The side of the triangle that the camera sees. Vertices are shared, so only the triangle itself knows.
vec3 FlatNormal(vec3 world) {
    vec3 normal = normalize(cross(dFdy(world), dFdx(world)));
    return dot(normal, _CameraPosition - world) < 0.0 ? -normal : normal;
}

float SunReaches(vec3 world) {
    vec3 place = (_shadowMatrix * vec4(world, 1.0)).xyz;
    vec2 cover = texture(_LightMapDynamic, place.xy).rg;
    // What is lit itself lies as deep as its cover; the tolerance is what a texel may differ.
    float behind = smoothstep(0.004, 0.008, place.z * cover.r - cover.g);
    return 1.0 - min(cover.r, behind) * _ShadowOpacity;
}

vec3 LightOn(vec3 world, vec3 normal) {
    float sun = max(dot(normal, _ToSun), 0.0);
    // Less light comes from below than from the sky; without that, shaded sides would look cut out of paper.
    vec3 light = _AmbientColor * (0.8 + 0.2 * normal.y);
    if (sun > 0.0) light += _SunColor * (sun * SunReaches(world));
    for (int i = 0; i < _LampCount; ++i) {
        vec3 way = _Lamps[i][0].xyz - world;
        float near = max(1.0 - length(way) * _Lamps[i][0].w, 0.0);
        light += _Lamps[i][1].rgb * (near * near * (0.4 + 0.6 * max(dot(normal, normalize(way)), 0.0)));
    }
    return light;
}

vec3 Fogged(vec3 color) {
#ifdef FOG
    float distance = 1.0 / gl_FragCoord.w;
    return mix(_FogColor, color, clamp(distance * _FogParamZ + _FogParamW, 0.0, 1.0));
#else
    return color;
#endif
}
