// Vertex stage: world-space wind offsets from the uniforms of FoliageController. Scale them by how far up the plant
// the vertex is.
uniform vec4 _Wind;           // direction, strength
uniform vec4 _TimeFrequency;  // main phase, time, two turbulence frequencies
uniform float _WaveSize;
uniform vec4 _GrassWind;
uniform float _WindJitterScale;
uniform vec4 _WaveAndDistance;  // grass phase, wave size, strength, draw distance

// Slow gusts that travel across the location, with leaf flutter on top.
vec3 FoliageSway(vec3 world) {
    float gust = sin(_TimeFrequency.x * 2.0 - dot(world.xz, _Wind.xz) * _WaveSize * 6.0);
    float flutter = sin(_TimeFrequency.y * _TimeFrequency.z * 4.0 + dot(world, vec3(1.7, 2.3, 1.1)));
    return vec3(_Wind.x, 0.0, _Wind.z) * (_Wind.w * (0.3 + 0.6 * gust + 0.2 * flutter));
}

vec3 GrassSway(vec3 world) {
    float phase = _WaveAndDistance.x * 60.0;
    float wave = sin(phase - dot(world.xz, _GrassWind.xz) * 0.5 / max(_WaveAndDistance.y, 0.01));
    float jitter = sin(phase * 2.7 + world.x * 3.1 + world.z * 2.3) * _WindJitterScale;
    return vec3(_GrassWind.x, 0.0, _GrassWind.z) * (0.3 + 0.5 * wave + 1.5 * jitter);
}
