// Vertex stage of a lit shader: call LightVertex with the world position. Pairs with Light.glsl.
// Point lights are summed per vertex, without a normal (models have none), and compile away when none is in view.
// A software rasteriser pays for every uniform that a fragment reads, so what is constant goes down as flat varyings.
@keywords POINT_LIGHTS
@include Saturate
uniform vec3 _SunColor;
uniform vec3 _AmbientColor;
uniform float _DirectLightIntensity;  // overhead fill light underground, where the sun is off
uniform float _SceneEffects;          // 0 for a camera with a light override: no shadow or fill light
uniform mat4 _shadowMatrix;
uniform float _ShadowOpacity;
uniform float _Saturation;
out vec3 shadowCoord;
flat out vec3 ambientLight;
flat out vec4 sunLight;  // a = shadow opacity
#if defined(POINT_LIGHTS) || defined(BAKED)
out vec3 vertexLight;
#endif

#if defined(BAKED)
// The mesh carries its static lights (BakeVertexLight); only the torch moves.
uniform vec4 _TorchLightPosition;  // w = 25 / range^2
uniform vec3 _TorchColor;

void PointLights(vec3 world) {
    vec3 toTorch = _TorchLightPosition.xyz - world;
    vertexLight = light.rgb + _TorchColor / (1.0 + dot(toTorch, toTorch) * _TorchLightPosition.w);
    vertexLight *= 1.7;  // the steeper falloff would leave baked meshes darker than what stands next to them
}
#elif defined(POINT_LIGHTS)
uniform mat4 _PointLights[12];  // column 0: position and 1 / range; column 1: colour
uniform int _PointLightCount;

void PointLights(vec3 world) {
    vec3 sum = vec3(0.0);
    for (int i = 0; i < _PointLightCount; ++i) {
        float falloff = max(1.0 - distance(_PointLights[i][0].xyz, world) * _PointLights[i][0].w, 0.0);
        sum += _PointLights[i][1].rgb * (falloff * falloff);
    }
    vertexLight = sum / (1.0 + 0.3 * max(sum.r, max(sum.g, sum.b)));  // a crowd of lamps does not burn out
#ifdef POINT_LIGHT_SCALE
    vertexLight *= POINT_LIGHT_SCALE;
#endif
}
#else
void PointLights(vec3 world) {}
#endif

void LightVertex(vec3 world) {
    shadowCoord = vec3((_shadowMatrix * vec4(world, 1.0)).xy, world.y * 0.125 + 0.012);  // biased against shadow acne
    ambientLight = _AmbientColor;
    sunLight = vec4(_SunColor + _DirectLightIntensity * _SceneEffects, _ShadowOpacity * _SceneEffects);
    PointLights(world);
}

// Of the albedo, after LightVertex: moonlight shows little colour, and lamps bring it back.
float Saturation() {
#if defined(POINT_LIGHTS) || defined(BAKED)
    return mix(_Saturation, 1.0, min(vertexLight.g * 2.5, 1.0));
#else
    return _Saturation;
#endif
}
