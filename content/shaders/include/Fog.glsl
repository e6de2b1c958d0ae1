// Fragment stage: linear fog over view depth, from High quality on.
@keywords HIGH
uniform vec3 _FogColor;
uniform float _FogParamZ;
uniform float _FogParamW;
uniform float _FogStrength;  // 1 while the global keyword FOG is on

vec3 ApplyFog(vec3 color) {
#ifdef HIGH
    float visibility = clamp(_FogParamZ / gl_FragCoord.w + _FogParamW, 0.0, 1.0);
    return mix(color, _FogColor, (1.0 - visibility) * _FogStrength);
#else
    return color;
#endif
}
