// Fragment stage, after Light.glsl: what wet ground mirrors: the scene in front of `sky`, or below Ultra the sky alone.
// `ripple` offsets the lookup, in screen sizes.
@keywords ULTRA
uniform sampler2D _ReflectionTex;
uniform vec2 _ScreenSize;

vec3 Reflection(vec3 sky, vec2 ripple) {
#ifdef ULTRA
    // At night the mirror's sky (alpha 0) and ambient light are orange, and a pool would glow like lava: weigh the sky
    // down and pull the objects back to the scene's hue.
    vec4 mirror = texture(_ReflectionTex, gl_FragCoord.xy / _ScreenSize + ripple);
    vec3 hue = ambientLight / max(max(ambientLight.r, ambientLight.g), max(ambientLight.b, 0.01));
    return mix(sky, mirror.rgb * hue * hue, 0.06 + 0.84 * mirror.a);
#else
    return sky;
#endif
}
