// Fragment stage of a shader on the global map. MapFogOfWar's mask holds the fog density (r) and the cloud shadow (g).
uniform sampler2D _GlobalMapMask;
uniform vec4 _GMFogColor;
uniform float _GMFogNearDistance;
uniform float _GMFogFarDistance;

// `maskCoord` is _GlobalMapFogMatrix times the world position. The fog lies low, so hilltops rise out of it.
vec3 ApplyMapFog(vec3 color, vec4 maskCoord, float height) {
    vec2 mask = textureProj(_GlobalMapMask, maskCoord).rg;
    float haze = clamp((maskCoord.w - _GMFogNearDistance) / (_GMFogFarDistance - _GMFogNearDistance), 0.0, 1.0);
    float fog = mask.r * clamp(1.0 - height * 0.09, 0.4, 1.0);
    return mix(color * (1.0 - mask.g), _GMFogColor.rgb, fog + haze * (1.0 - fog));
}
