// Fragment stage, after Light.glsl: what wet ground mirrors. `ripple` offsets the lookup, in screen heights.
@keywords ULTRA
uniform sampler2D _ReflectionTex;
uniform vec2 _ScreenSize;

vec3 Reflection(vec2 ripple) {
#ifdef ULTRA
    return texture(_ReflectionTex, gl_FragCoord.xy / _ScreenSize + ripple).rgb;
#else
    return _AmbientColor;
#endif
}
