// Fragment stage, after Light.glsl: what wet ground mirrors. `ripple` offsets the lookup, in screen heights.
@keywords ULTRA
uniform sampler2D _ReflectionTex;
uniform vec2 _ScreenSize;

vec3 Reflection(vec2 ripple) {
#ifdef ULTRA
    // The mirror's sky (alpha 0) turns orange at night; at full strength a pool would glow like lava.
    vec4 mirror = texture(_ReflectionTex, gl_FragCoord.xy / _ScreenSize + ripple);
    return mix(_AmbientColor, mirror.rgb, 0.12 + 0.78 * mirror.a);
#else
    return _AmbientColor;
#endif
}
